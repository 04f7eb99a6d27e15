/*
 * Fills gaps in the licence asset of the bundle: a package heading with no text below it gets the
 * licence file from that package's folder in node_modules, if there is one.
 */
import { readdirSync, readFileSync } from 'node:fs'
import type { Plugin } from 'vite'

export const NOTICES = 'licenses.md'
/**
 * Matches a heading only when another heading or the end of the text follows. Under the m flag `$`
 * also matches at line ends, so `(?![\s\S])` is needed to mean the real end.
 */
const BARE_HEADING = /^## (\S+) - .+\n(?=\s*(?:## |$(?![\s\S])))/gm

/** Vite collects the licences of the bundled packages, but not from files like "MIT-LICENSE.txt". */
export const licenceNotices: Plugin = {
  name: 'velnora-licence-notices',
  apply: 'build',
  enforce: 'post',
  generateBundle: {
    order: 'post',
    handler(_, bundle) {
      const notices = bundle[NOTICES]
      if (notices?.type !== 'asset') return this.error(`${NOTICES} is missing`)
      notices.source = String(notices.source).replace(BARE_HEADING, (heading, name) => {
        const folder = `node_modules/${name}`
        const file = readdirSync(folder).find(entry => /licen[cs]e/i.test(entry))
        return file ? `${heading}\n${readFileSync(`${folder}/${file}`, 'utf8').trim()}\n` : heading
      })
    },
  },
}

// What a phone must load before the entry page answers to a tap, and by each file later. The build fails when
// either grows too large.
import { readFileSync } from 'node:fs'
import { gzipSync } from 'node:zlib'

const LIMIT = 100_000
const FILE_LIMIT = 60_000
/** Larger for a reason: the scanner's plugin brings its own reader along, and comes with the first scan. */
const LARGE_MODULES = ['@capacitor/barcode-scanner']
/** Loaded on every start; the entry page with its home is a part of it. */
const START = ['index.html']

interface Chunk {
  file: string
  imports?: string[]
}

const manifest: Record<string, Chunk> = JSON.parse(readFileSync('dist/.vite/manifest.json', 'utf8'))

const files = new Set<string>()
function collect(name: string) {
  const chunk = manifest[name]
  if (!chunk || files.has(chunk.file)) return
  files.add(chunk.file)
  for (const imported of chunk.imports ?? []) collect(imported)
}
START.forEach(collect)

const sizeOf = (file: string) => gzipSync(readFileSync(`dist/${file}`)).length
const size = [...files].filter(file => file.endsWith('.js')).reduce((sum, file) => sum + sizeOf(file), 0)

console.log(`First load: ${(size / 1000).toFixed(1)} kB of compressed JavaScript (limit ${LIMIT / 1000} kB)`)
if (size > LIMIT) {
  console.error('The first load has grown past its limit: load later what the entry page does not need.')
  process.exit(1)
}

const large = Object.entries(manifest).flatMap(([module, { file }]) => {
  const isKnown = files.has(file) || LARGE_MODULES.some(name => module.includes(name))
  return !isKnown && file.endsWith('.js') && sizeOf(file) > FILE_LIMIT ? [file] : []
})
if (large.length) {
  console.error(`Larger than ${FILE_LIMIT / 1000} kB compressed: ${large.join(', ')}`)
  process.exit(1)
}

import { existsSync, readdirSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import { VantResolver } from '@vant/auto-import-resolver'
import vue from '@vitejs/plugin-vue'
import Components from 'unplugin-vue-components/vite'
import type { Plugin } from 'vite'
import { defineConfig } from 'vitest/config'
import { answerShapes } from './scripts/answer-shapes.ts'
import { licenceNotices, NOTICES } from './scripts/licence-notices.ts'
import { rpx } from './scripts/postcss-rpx.ts'

const VANT = 'node_modules/vant/es'
const vantStyles = readdirSync(VANT)
  .filter(name => existsSync(`${VANT}/${name}/style/index.mjs`))
  .map(name => `vant/es/${name}/style/index`)

/** Only pages that the development server hands out offer its sandbox for payments and sign-ins. */
const sandboxMark: Plugin = {
  name: 'velnora-sandbox-mark',
  apply: 'serve',
  transformIndexHtml: () => [{ tag: 'meta', attrs: { name: 'velnora-sandbox', content: '1' } }],
}

/** Newer Node versions have a storage of their own, which stands in the way of the page's. */
const NO_STORAGE = '--no-experimental-webstorage'

export default defineConfig({
  plugins: [
    answerShapes(),
    vue(),
    sandboxMark,
    licenceNotices,
    // Vant's controls are imported by their tag, each with its own style.
    Components({ dirs: [], dts: false, resolvers: [VantResolver()] }),
  ],
  resolve: { alias: { '@': fileURLToPath(new URL('./src', import.meta.url)) } },
  // Found while the app runs, each of these would reload the page once.
  optimizeDeps: {
    include: [
      'vant',
      'vant/es',
      ...vantStyles,
      'dompurify',
      '@capacitor/*',
      '@capacitor-community/media',
      'uqr',
      'jsbarcode',
      'barcode-detector/ponyfill',
    ],
  },
  // Neither the app nor its packages write components in the older way.
  define: { __VUE_OPTIONS_API__: false },
  css: { postcss: { plugins: [rpx()] } },
  // Builds and tests write there; a page that is open would start anew.
  server: { watch: { ignored: ['**/.cache/**'] } },
  // Older browsers are told so by index.html, which asks for the same.
  build: {
    target: ['chrome93', 'safari15.4'],
    manifest: true,
    // The notices of all bundled packages, which their licences want handed on.
    license: { fileName: NOTICES },
    chunkSizeWarningLimit: 400,
    rolldownOptions: {
      output: {
        codeSplitting: {
          groups: [
            { name: 'start', tags: ['$initial'], priority: 1 },
            // What many pages share is one file: most pages open with half the requests.
            { name: 'shared', minShareCount: 25 },
          ],
        },
      },
    },
  },
  test: {
    environment: 'happy-dom',
    execArgv: process.allowedNodeEnvironmentFlags.has(NO_STORAGE) ? [NO_STORAGE] : [],
    include: ['{src,server,scripts}/**/*.test.ts'],
    setupFiles: ['./tests/setup.ts'],
    testTimeout: 90_000,
    hookTimeout: 90_000,
    server: { deps: { inline: ['vant'] } },
  },
})

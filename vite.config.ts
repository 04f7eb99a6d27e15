import { fileURLToPath } from 'node:url'
import { VantResolver } from '@vant/auto-import-resolver'
import vue from '@vitejs/plugin-vue'
import Components from 'unplugin-vue-components/vite'
import type { Plugin } from 'vite'
import { defineConfig } from 'vitest/config'
import { rpx } from './scripts/postcss-rpx.ts'

/** Only pages that the development server hands out offer its sandbox for payments and sign-ins. */
const sandboxMark: Plugin = {
  name: 'velnora-sandbox-mark',
  apply: 'serve',
  transformIndexHtml: () => [{ tag: 'meta', attrs: { name: 'velnora-sandbox', content: '1' } }],
}

export default defineConfig({
  plugins: [
    vue(),
    sandboxMark,
    // Vant's controls are imported by their tag, each with its own style.
    Components({ dirs: [], dts: false, resolvers: [VantResolver()] }),
  ],
  resolve: { alias: { '@': fileURLToPath(new URL('./src', import.meta.url)) } },
  // Found while the app runs, each of these would reload the page once.
  optimizeDeps: { include: ['vant', 'vant/es', 'vant/es/*/style/index', 'dompurify', '@capacitor/*'] },
  css: { postcss: { plugins: [rpx()] } },
  build: { target: 'es2022', manifest: true, chunkSizeWarningLimit: 400 },
  test: {
    environment: 'happy-dom',
    include: ['{src,server,scripts}/**/*.test.ts'],
    setupFiles: ['./tests/setup.ts'],
    server: { deps: { inline: ['vant'] } },
  },
})

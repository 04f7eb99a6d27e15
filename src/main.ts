import './platform/array-methods'
import 'vant/es/style/base.css'
import './app.css'
import { createApp } from 'vue'
import App from './App.vue'
import { launch } from './common/launch'
// Nearly every start shows the entry page: it travels with the app instead of a round trip later.
import EntryPage from './packages/pages/index/index.vue'
import { chooseWholeAmounts, keepFieldsVisible } from './platform/keyboard'
import { startPages } from './platform/pages'
import { restoreStorage } from './platform/storage'
import { isPhone } from './platform/system-info'
import { measureTextScale } from './platform/text-scale'
import { openWebBuildAddress } from './utils/route'

async function start() {
  await restoreStorage()
  // What it asks the server for is on its way while the page is made.
  launch()
  measureTextScale()
  keepFieldsVisible()
  chooseWholeAmounts()
  startPages(EntryPage)
  const app = createApp(App)
  app.config.errorHandler = (error, _, where) => console.error('[app]', where, error)
  app.mount('#app')
  if (isPhone()) (await import('./platform/shell')).connectShell(openWebBuildAddress)
}

start()

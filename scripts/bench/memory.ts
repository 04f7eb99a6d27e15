import type { Page } from '@playwright/test'
import { pagePaths } from '../../src/config/page-table'
import { moveUntil } from './steps'

const HOME = 'pages/index/index'
/** A table keeps its guest away from the home. */
const LEADS_AWAY = /tangshi|table/

/** What the home holds after that many different pages were opened and closed. */
export async function memoryAfter(page: Page, count: number) {
  const paths = [...pagePaths].filter(path => path !== HOME && !LEADS_AWAY.test(path)).slice(0, count)
  for (const path of paths) {
    await page.evaluate(path => {
      location.hash = `#/${path}?id=1&sid=2`
    }, path)
    await page.waitForTimeout(250)
  }
  await moveUntil(page, HOME, '.store-card')
  await page.waitForTimeout(2500)

  const session = await page.context().newCDPSession(page)
  await session.send('HeapProfiler.collectGarbage')
  const { nodes, jsEventListeners } = await session.send('Memory.getDOMCounters')
  const { usedSize } = await session.send('Runtime.getHeapUsage')
  return { megabytes: usedSize / 1e6, nodes, listeners: jsEventListeners }
}

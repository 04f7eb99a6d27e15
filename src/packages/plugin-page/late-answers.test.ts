/*
 * Checks what a late answer does to the page stack once the user has moved on. Each case mounts a
 * composable on its own page, starts the action, goes to the next page and then lets the answer
 * arrive.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { createApp } from 'vue'
import { pageKey } from '@/platform/page-hooks'
import { currentPage, getCurrentPages, navigateTo, reLaunch } from '@/platform/pages'
import { useCardPurchase } from './equityCard/useCardPurchase'
import { useInvoiceApplication } from './invoice/useInvoiceApplication'
import { useRecyclingSubmit } from './recycling/useRecyclingSubmit'

/**
 * Hoisted, because the mock factories run before the ordinary statements of the module.
 */
const server = vi.hoisted(() => ({ ask: vi.fn() }))
vi.mock('@/utils/request', async original => ({
  ...(await original<object>()),
  default: { get: server.ask, post: server.ask },
}))
vi.mock('@/platform/page-files', () => ({ pageFile: () => async () => ({}) }))
vi.mock('@/base/useKeptEntries')
vi.mock('@/utils/toast')

const HOME = 'pages/index/index'
const NEXT = 'store-page/search/index'
const [INVOICE, OFFER, CARDS] = ['invoice/invoice', 'recycling/submitGoods', 'equityCard/index'].map(
  path => `plugin-page/${path}`,
)

/**
 * Replaced before each test by the resolver of the one promise that every mocked get and post
 * returns.
 */
let answer = (_: unknown) => {}
beforeEach(async () => {
  const answered = new Promise(resolve => {
    answer = resolve
  })
  server.ask.mockReturnValue(answered)
  await reLaunch(HOME)
})

const applyForInvoice = () => {
  const { title, choose, submit } = useInvoiceApplication()
  // Choosing makes the form equal to the saved title, so with an id there is nothing to save and
  // submit goes straight to the application.
  choose({ ...title.value, id: 1 })
  return submit
}
const offerGoods = () => {
  const { run } = useRecyclingSubmit(() => false)
  return () => run({ goodsList: [] })
}
/**
 * Finishes the bill directly after the late answer, without placing an order.
 */
const buyCard = () => {
  const { bill } = useCardPurchase()
  return () => server.ask().then(bill.finish)
}

// The last column lists what should stand between the home page and the next one.
it.each([
  ['opens nothing over the next page', INVOICE, applyForInvoice, [INVOICE]],
  [
    'puts the records in the place of a sent offer',
    OFFER,
    offerGoods,
    ['plugin-page/recycling/recyclingList'],
  ],
  ['takes away only the page that has sold a card', CARDS, buyCard, []],
])('%s when the answer comes late', async (_, path = '', use, left) => {
  await navigateTo(path)
  let act = async () => {}
  const app = createApp({
    setup() {
      act = use()
      return () => null
    },
  })
  const page = currentPage()
  // Has to come before mounting, since setup runs then and the composables belong to this page.
  if (page) app.provide(pageKey, page)
  app.mount(document.createElement('div'))

  // Not awaited yet: the answer that it waits for is released only after the navigation.
  const done = act()
  await navigateTo(NEXT)
  answer({ data: {} })
  await done
  await vi.waitFor(() => expect(getCurrentPages().map(({ path }) => path)).toEqual([HOME, ...left, NEXT]))
  app.unmount()
})

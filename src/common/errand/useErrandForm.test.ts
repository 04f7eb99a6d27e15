/*
 * Opens the errand form on a page of its own, with requests answered by a mock, and checks what it
 * starts with: addresses handed over in the link, and choices that outlive a reload. A reload is
 * played by calling `openForm` again with the same url, which mounts a new app. What the form
 * would send is read from `fields()`.
 */
import { expect, it, vi } from 'vitest'
import { createApp, nextTick } from 'vue'
import { pageKey } from '@/platform/page-hooks'
import { currentPage, reLaunch } from '@/platform/pages'
import { errandFormLink } from './delivery-info'
import { type ErrandForm, useErrandForm } from './useErrandForm'

/**
 * Mock factories run before the module's own constants exist, so `ask` has to be hoisted with
 * them.
 */
const { ask } = vi.hoisted(() => ({ ask: vi.fn() }))
// Get and post share one mock, so whatever the form requests gets the same answer until a test
// sets another.
vi.mock('@/utils/request', async original => ({
  ...(await original<object>()),
  default: { get: ask, post: ask },
}))
vi.mock('@/platform/page-files', () => ({ pageFile: () => async () => ({}) }))
vi.mock('@/utils/toast')

const home = { id: 1, username: '', mobile: '', sex: '', address: '', number: '' }

/**
 * `useErrandForm` needs a component's setup and the page under `pageKey`, hence the small app that
 * renders nothing.
 */
async function openForm(url: string, kind: Parameters<typeof useErrandForm>[0] = { checks: () => false }) {
  await reLaunch(url)
  const page = currentPage()
  if (!page) throw new Error('no page')
  let form: ErrandForm | undefined
  const app = createApp({
    setup() {
      form = useErrandForm(kind)
      return () => null
    },
  })
  app.provide(pageKey, page)
  app.mount(document.createElement('div'))
  // No platform shows the page here, so the hooks are called by hand.
  for (const show of page.hooks.show) show('open')
  await vi.waitFor(() => expect(form?.page.data.value).toBeDefined())
  // The timer lets promise callbacks that are already waiting run before the chosen address is
  // read.
  await new Promise(resolve => setTimeout(resolve))
  return { page, form, chosen: form?.delivery.saved.value?.id }
}

// The link names address 1, the user then takes 2, and the later choice has to win when the form
// opens again.
it('starts with the address from the home, and after a reload with the last one chosen', async () => {
  ask.mockResolvedValue({ addresses: [{ id: 1 }, { id: 2 }] })
  const link = errandFormLink(
    'plugin-page/errander/index?pageId=1',
    { index: -1 },
    { option: home, index: 0 },
  )
  const { page, form, chosen } = await openForm(link)
  expect(chosen).toBe(1)
  await form?.delivery.take({ ...home, id: 2 })
  await nextTick()
  expect((await openForm(page.url)).chosen).toBe(2)
})

it('names the address from the home as the pickup address, and as the station only what was chosen there', async () => {
  const station = { id: 9, username: '', mobile: '', sex: '', address: '', number: '' }
  const pickup = { pickup_location_open: 1, pickup_locations: [station] }
  ask.mockResolvedValue({ addresses: [{ id: 1 }], pickup })
  const link = errandFormLink(
    'plugin-page/take-express/index?pageId=1',
    { option: home, index: 0 },
    { index: -1 },
  )
  const { form } = await openForm(link, { mixesStations: true })
  // The handed over id fills the address field while the station stays undefined, though both can
  // serve as pickup.
  expect(form?.fields()).toMatchObject({ buyAddressId: 1, current_pickup_locations_index: undefined })
  form?.pickup.takeStation(station)
  // The field carries the station's id, 9, and not its position 0. The address from the home is
  // still remembered beside it.
  expect(form?.fields().current_pickup_locations_index).toBe(9)
  expect(form?.handedPickup.value).toBe(1)
})

// Extras are positions, so they only hold for the list they were chosen from. Position 1 was `蛋糕`;
// in the new list it would be `鲜花`, so the extras come back empty while the time, which is still
// on offer, stays.
it('brings back time and extras after a reload, but no extras of another list', async () => {
  const offer = (...names: string[]) => ({
    deliveryinfo: { a: { day: '12月31日', times: ['09:00-10:00', '15:00-16:00'] } },
    is_show_send_time: 1,
    extra_fee: [{ title: '', min: 0, max: 1, list: names.map(fee_name => ({ fee_name, fee: 1 })) }],
  })
  const url = 'plugin-page/errander/index?pageId=4'
  ask.mockResolvedValue(offer('文件', '蛋糕'))
  const { form } = await openForm(url)
  form?.chooseSlot({ date: '12月31日', timeIndex: 1 })
  form?.chooseExtra(0, 1)
  await nextTick()
  const again = async () => {
    const fields = (await openForm(url)).form?.fields()
    return [fields?.current_pickup_time, fields?.extraFee]
  }
  expect(await again()).toEqual(['15:00-16:00', '{"0":"1"}'])
  ask.mockResolvedValue(offer('蛋糕', '鲜花'))
  expect(await again()).toEqual(['15:00-16:00', '{}'])
})

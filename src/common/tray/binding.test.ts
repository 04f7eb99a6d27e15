import { beforeEach, expect, it, vi } from 'vitest'
import { getIngOrderApi } from '@/api/tray'
import { httpRequest } from '@/platform/http'
import { openPayScore } from '@/platform/pay-score'
import { navPage } from '@/utils/route'
import { showModal, showToast } from '@/utils/toast'
import { getLocationInfoFromCache } from '@/utils/user-cache'
import { startTestPlatform } from '../../../server/testing'
import { loadBoundPlates } from './bound-plates'
import { useTrayBinding } from './useTrayBinding'

vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))
const page = vi.hoisted(() => ({}))
vi.mock('@/platform/page-hooks', () => ({ usePage: () => page }))
vi.mock('@/platform/pages', async original => ({
  ...(await original<typeof import('@/platform/pages')>()),
  currentPage: () => page,
}))
vi.mock('@/platform/pay-score')
vi.mock('@/utils/toast')
vi.mock('@/utils/route', async original => ({
  ...(await original<typeof import('@/utils/route')>()),
  navPage: vi.fn(),
}))

let platform: ReturnType<typeof startTestPlatform>
let plates: string[]
const payEarlier = vi.fn()

const start = (isPlain = false) =>
  useTrayBinding({
    plates: () => plates,
    bound: async () => {
      plates = await loadBoundPlates()
    },
    rechargeUrl: plate => `/recharge?plate=${plate}`,
    payEarlier,
    isPlain,
  })
const sent = (path: string) =>
  vi
    .mocked(httpRequest)
    .mock.calls.flatMap(([{ url, body }]) => (url.endsWith(path) ? [JSON.parse(String(body))] : []))

beforeEach(async () => {
  vi.clearAllMocks()
  vi.spyOn(console, 'error').mockReturnValue()
  vi.spyOn(console, 'warn').mockReturnValue()
  plates = []
  platform = startTestPlatform()
  await platform.dev('balance', { amount: 50 })
  vi.mocked(httpRequest).mockImplementation(platform.answer)
  vi.mocked(showModal).mockResolvedValue(true)
})

it('offers the recharge for the refused plate, and forgets it once another is bound', async () => {
  const { bind, recharge } = start()
  await bind('3002')
  await bind('1001')
  recharge()
  expect(vi.mocked(navPage).mock.calls).toEqual([['/recharge?plate=3002'], ['/recharge?plate=']])
  expect(plates).toEqual(['1001'])
  expect(getLocationInfoFromCache().address).toContain('双峰塔')
  await bind('1001')
  expect(showToast).toHaveBeenLastCalledWith({ title: '该餐盘已绑定' })
})

it.each<[string, { low?: string; earlier?: string[]; toast?: boolean }]>([
  ['3003', { low: '3003' }],
  ['3004', { earlier: ['3004'] }],
  ['3005', { toast: true }],
])('shows the way out when plate %s is refused', async (plate, { low = '', earlier, toast = false }) => {
  const { bind, lowBalance } = start(true)
  await bind(plate)
  expect([lowBalance.isOpen, lowBalance.plate]).toEqual([Boolean(low), low])
  expect(payEarlier.mock.calls).toEqual(earlier ? [earlier] : [])
  expect(vi.mocked(showToast).mock.calls).toHaveLength(toast ? 1 : 0)
  expect((await getIngOrderApi()).data).toBeUndefined()
})

it('binds with the Pay Score order only when the user agreed to it', async () => {
  const { bind } = start()
  vi.mocked(openPayScore).mockRejectedValueOnce(new Error('fail'))
  await bind('2001')
  expect(sent('bindTray')).toEqual([])
  await bind('2001')
  expect(sent('bindTray')).toEqual([{ plate_no: '2001', out_order_no: expect.stringMatching(/^PS/) }])
})

it.each(['before', 'after'])(
  'a plate whose answer is lost %s it was bound needs one Pay Score order',
  async when => {
    const { bind } = start()
    vi.mocked(httpRequest).mockImplementation(async request => {
      const isLost =
        request.url.endsWith('bindTray') || (when === 'after' && request.url.endsWith('getIngOrder'))
      if (!isLost) return platform.answer(request)
      if (when === 'after') await platform.answer(request)
      throw new TypeError('connection lost')
    })
    await bind('2001')
    expect(plates).toEqual([])

    vi.mocked(httpRequest).mockImplementation(platform.answer)
    await start().bind('2001')
    expect(plates).toEqual(['2001'])
    expect(sent('createPayScoreOrder')).toHaveLength(1)
    expect(sent('bindTray')).toHaveLength(when === 'after' ? 1 : 2)
  },
)

it.each([[null], [[]], [{ lat: '', agent_address: null }]])(
  'binds a plate without a canteen: %j',
  async data => {
    vi.mocked(httpRequest).mockImplementation(async request =>
      request.url.includes('getTrayInfo')
        ? { status: 200, body: { code: 1, data } }
        : platform.answer(request),
    )
    await start().bind('1001')
    expect(plates).toEqual(['1001'])
  },
)

it('pays a later meal from the balance although an earlier one had a Pay Score order', async () => {
  const { bind } = start()
  await bind('2001')
  plates = []
  await bind('1001')
  expect(sent('bindTray').at(-1)).toEqual({ plate_no: '1001', out_order_no: '' })
})

it('binds a plate that an address names only when the user agrees, now or before the recharge', async () => {
  await start().bind('3002')
  await platform.dev('balance', { amount: 200 })
  vi.mocked(showModal).mockClear().mockResolvedValue(false)

  await start().bindHanded('1001')
  expect(vi.mocked(showModal).mock.calls).toEqual([
    [{ title: '确认绑定该托盘吗', content: '1001', showCancel: true }, page],
  ])
  await start().bindHanded('3002')
  expect(showModal).toHaveBeenCalledTimes(1)
  expect(plates).toEqual(['3002'])
})

/*
 * Follows one deposit whose door opens while its page is not in front, and checks that the next
 * page is opened later, once, with the data of the moment the deposit began. The page hooks, the
 * door and the API are mocked, so the test itself decides when the door opens and when the page
 * shows.
 */
import { expect, it, vi } from 'vitest'
import { getiCabinetApi, getiPhoneApi } from '@/api/locker'
import { useOwnPage } from '@/base/useOwnPage'
import { decodeRecord } from '@/utils/route'
import { useDeposit } from './useDeposit'
import { useDoor } from './useDoor'

/**
 * Hoisted because the vi.mock factories run before ordinary constants exist; the onShow mock
 * leaves its hook here for the test to fire.
 */
const hooks = vi.hoisted(() => ({ show: () => {} }))
vi.mock('@/api/locker')
vi.mock('@/utils/toast')
vi.mock('@/base/useOwnPage', () => ({ useOwnPage: vi.fn() }))
vi.mock('@/base/usePageData', () => ({ usePageData: () => ({ data: { value: { big: 1.2, small: 0.8 } } }) }))
vi.mock('@/platform/page-hooks', () => ({
  usePageQuery: () => ({ lock_id: '17' }),
  onShow: (hook: () => void) => {
    hooks.show = hook
  },
}))
vi.mock('./useDoor')

it('goes on to the order of a door that opened while the courier was on another page', async () => {
  const cabInfo = { id: 1703, lock_id: 17, name: '3', channel: 3, lock_address: 'A座' }
  vi.mocked(getiPhoneApi).mockResolvedValue({ data: true })
  vi.mocked(getiCabinetApi).mockResolvedValue({ data: cabInfo })
  const own = { ...useOwnPage(), isInFront: vi.fn(() => false), open: vi.fn() }
  vi.mocked(useOwnPage).mockReturnValue(own)
  let openDoor = (_: boolean) => {}
  const opened = new Promise<boolean>(resolve => {
    openDoor = resolve
  })
  // The promise stays pending until the test resolves it, which leaves time to type other digits
  // in between.
  vi.mocked(useDoor).mockReturnValue({ openDoor: () => opened })

  const { code, size, findDoor, deposit } = useDeposit()
  code.value = '4321'
  size.value = 'small'
  await findDoor()
  const done = deposit()
  // The next customer's
  code.value = '98'
  openDoor(true)
  await done
  expect(own.open).not.toHaveBeenCalled()

  own.isInFront.mockReturnValue(true)
  hooks.show()
  // A second show must not navigate again, as the first one used up the opened item.
  hooks.show()
  expect(own.open).toHaveBeenCalledOnce()
  const item = new URLSearchParams(own.open.mock.lastCall?.[0].split('?')[1]).get('item') ?? ''
  expect(decodeRecord(item)).toEqual({ lock_id: '17', cabInfo, address: 'A座', code: '4321', price: 0.8 })
})

/*
 * Walks an address choice through visits to the editor, with mocked lists and page hooks.
 * `useAddressChoice` registers its show hook in `shows`, and calling the latest one plays the
 * return to the page. Answers are used up one per load, so each must be queued before the step
 * that loads.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { ref } from 'vue'
import { type AddressInfo, getUserAddressListApi } from '@/api/address'
import { type AddressOption, toAddressOption } from '@/components/address-select-modal/address-option'
import { setTokenToCache } from '@/utils/user-cache'
import { useAddressChoice } from './useAddressChoice'

/**
 * `vi.mock` factories are moved above the imports; `vi.hoisted` makes the array exist by then.
 */
const { shows } = vi.hoisted(() => ({ shows: [] as (() => void)[] }))
vi.mock('@/api/address')
vi.mock('@/platform/page-hooks', () => ({ onShow: (hook: () => void) => shows.push(hook) }))
vi.mock('@/utils/toast')

const saved = (id: number, address = `安邦路 ${id}`): AddressInfo => ({
  ...{ id, address, number: '', realname: '陈小满', sex: '女士', mobile: '0123456789' },
  ...{ location_x: 3.1, location_y: 101.7 },
})
const answer = (...addresses: AddressInfo[]) =>
  vi.mocked(getUserAddressListApi).mockResolvedValueOnce({ addresses })
const settle = () => new Promise(resolve => setTimeout(resolve))

function open(stays?: boolean) {
  const address = ref<AddressOption>()
  const choice = useAddressChoice(address, stays)
  choice.choose()
  return { address, ...choice }
}

beforeEach(() => {
  vi.spyOn(console, 'error').mockReturnValue()
  setTokenToCache('token')
})

it.each([
  ['ends', false, undefined],
  ['stays and shows the changes', true, '武吉免登'],
])('a choice %s after a visit to the editor, and no other takes its place', async (_, stays, street) => {
  answer(saved(1), saved(2))
  const { address, take, leaveForEditor } = open(stays)
  await settle()
  take(1)

  const comeBack = async (...addresses: AddressInfo[]) => {
    // Without `stays` the choice is cleared here, so no id matches in the new list; with it, id 2
    // is found again although it moved from second to third.
    leaveForEditor()
    answer(...addresses)
    shows.at(-1)?.()
    await settle()
    return address.value?.address
  }
  expect(await comeBack(saved(3), saved(1), saved(2, '武吉免登'))).toBe(street)
  expect(await comeBack(saved(3), saved(1))).toBeUndefined()
})

it('shows what was changed on the way from another choice', async () => {
  answer(saved(1))
  const { address, take } = open(true)
  await settle()
  take(0)
  // Taken before the second choice opens, since that puts its own hook last.
  const show = shows.at(-1)
  answer(saved(1))
  open(true).leaveForEditor()
  await settle()
  answer(saved(1, '武吉免登'))
  show?.()
  await settle()
  expect(address.value?.address).toBe('武吉免登')
})

it.each([
  ['what has changed since', saved(1, '武吉免登'), '武吉免登'],
  ['no address that is gone', saved(2), undefined],
])('shows of a choice that was kept with its form %s', async (_, known, street) => {
  const address = ref<AddressOption | undefined>(toAddressOption(saved(1)))
  // An address that is already set makes the first show load, even though nobody went to the
  // editor.
  useAddressChoice(address)
  answer(known)
  shows.at(-1)?.()
  await settle()
  expect(address.value?.address).toBe(street)
})

it('shows no empty sheet when the addresses cannot be had', async () => {
  vi.mocked(getUserAddressListApi).mockRejectedValueOnce({ code: 0, msg: '连接错误' })
  const { isOpen } = open()
  // The sheet opens before its list arrives, and closes again because there are no options to
  // show.
  expect(isOpen.value).toBe(true)
  await settle()
  expect(isOpen.value).toBe(false)
})

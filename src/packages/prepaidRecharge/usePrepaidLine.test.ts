/*
 * Runs the top-up line outside a page, against a test platform that answers the HTTP calls.
 * Covered are finding the operator of a typed number, splitting off a calling code, changing the
 * country, late or failed answers, and filling in the last line again. Most tests open the line
 * with `openPage` and type a number with `typeNumber`; both wait for the loads they set off, so
 * later steps start from a settled state.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { type HttpResponse, httpRequest } from '@/platform/http'
import { removeStorageSync } from '@/platform/storage'
import { showModal } from '@/utils/toast'
import { startTestPlatform } from '../../../server/testing'
import { usePrepaidLine } from './usePrepaidLine'

vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))
// There is no page to be shown, so the hook runs as soon as it is registered; the mock of
// `useLoadOnShow` below does the same with its load.
vi.mock('@/platform/page-hooks', () => ({
  onShow: (hook: (reason: string) => void) => hook('open'),
  usePage: () => ({ url: '' }),
}))
vi.mock('@/base/useLoadOnShow', () => ({ useLoadOnShow: (load: () => void) => load() }))
vi.mock('@/utils/toast')

let platform: ReturnType<typeof startTestPlatform>
beforeEach(() => {
  // Takes away the implementations too, such as the rejecting one of the offline test, so the
  // platform has to be connected again each time.
  vi.resetAllMocks()
  for (const method of ['log', 'error'] as const) vi.spyOn(console, method).mockReturnValue()
  platform = startTestPlatform()
  vi.mocked(httpRequest).mockImplementation(platform.answer)
  // Otherwise a line remembered in one test would be filled in on the page of the next.
  removeStorageSync('prepaidRecharge')
})

async function openPage() {
  // The scope gives the composable's watchers and computed values an owner in place of a
  // component.
  const line = effectScope().run(usePrepaidLine)
  if (!line) throw new Error('no line')
  await vi.waitFor(() => expect(line.country.value?.name).toBe('马来西亚'))
  return line
}

/** Holds the next answer of a call back until it is let go. */
function holdNext(path: string) {
  let release = () => {}
  const held = new Promise<void>(resolve => {
    release = resolve
  })
  let isHeld = false
  vi.mocked(httpRequest).mockImplementation(async (request): Promise<HttpResponse> => {
    // Answered before it is held, so what arrives late is the answer to the earlier request. Only
    // the first matching call waits; later ones pass and can overtake it.
    const answer = await platform.answer(request)
    if (!isHeld && request.url.includes(path)) {
      isHeld = true
      await held
    }
    return answer
  })
  return release
}

async function typeNumber(line: ReturnType<typeof usePrepaidLine>, number: string) {
  line.phone.value = number
  line.detect()
  await vi.waitFor(() => expect(line.products.data.value?.length).toBeGreaterThan(0))
}

it('finds the operator of a number, and lets go of it with another number or country', async () => {
  const line = await openPage()
  await typeNumber(line, '012-345 6789')
  expect(line.line()).toEqual({ operator_id: 1, phone: '0123456789', phone_area: '+60' })
  expect(line.phone.value).toBe('012-345 6789')

  line.phone.value = '0163456789'
  // The operator is gone with the change of the number itself, before `detect` looks for another.
  expect(line.line()).toBeUndefined()
  line.detect()
  await vi.waitFor(() => expect(line.operator.value?.name).toBe('CelcomDigi'))

  const singapore = line.countries.data.value?.find(({ code }) => code === 'SG')
  if (singapore) line.chooseCountry(singapore)
  expect(line.line()).toBeUndefined()
  expect(line.search.value).toBeUndefined()
  line.openOperators()
  await vi.waitFor(() => expect(line.isChoosing.value).toBe(true))
  expect(line.operators.value.map(({ name }) => name)).toEqual(['Singtel', 'StarHub'])

  line.phone.value = ''
  line.openOperators()
  expect(vi.mocked(showModal).mock.lastCall?.[0].content).toBe('请先输入手机号')
})

it('tops up the number alone, however it was pasted, and leaves it to the server whether it is one', async () => {
  const line = await openPage()
  await typeNumber(line, ' +60 12-345 6789')
  // The pasted `+60` goes into `phone_area` and is cut from the number, leaving `123456789`. In
  // the test above `0123456789` keeps its leading 0, as no code was typed.
  expect(line.line()).toEqual({ operator_id: 1, phone: '123456789', phone_area: '+60' })

  const asked = () => vi.mocked(httpRequest).mock.calls.filter(([{ url }]) => url.includes('getOperatorList'))
  for (const [text, calls] of [
    ['015-4876 000', 2],
    ['  ', 2],
    ['+60 ', 2],
  ] as const) {
    line.phone.value = text
    line.detect()
    // The first text brings the count of lookups to 2; blanks and a lone calling code must not
    // raise it.
    expect(asked()).toHaveLength(calls)
  }
  line.openOperators()
  expect(vi.mocked(showModal).mock.lastCall?.[0].content).toBe('请先输入手机号')
})

it('tops up a number that brings its code along in its own country', async () => {
  const line = await openPage()
  await typeNumber(line, '012-345 6789')
  line.phone.value = '+65 8123 4567'
  line.detect()
  // `+65` switches the country and leaves the field at once, before the operators of the new
  // country have arrived.
  expect([line.country.value?.name, line.phone.value]).toEqual(['新加坡', '81234567'])
  await vi.waitFor(() => expect(line.operators.value.map(({ name }) => name)).toContain('Singtel'))
  line.operator.value = line.operators.value[0]
  expect(line.line()).toMatchObject({ phone: '81234567', phone_area: '+65' })
})

it('closes the choice of operators that another country has emptied', async () => {
  const line = await openPage()
  // No operator is settled on for this number, so the choice opens; the change of country then
  // takes away the list it shows.
  line.phone.value = '91234567'
  line.detect()
  await vi.waitFor(() => expect(line.isChoosing.value).toBe(true))
  line.chooseCountry({ code: 'SG', name: '新加坡', phone_area: '+65' })
  expect(line.isChoosing.value).toBe(false)
})

it('keeps a number whole that begins with the digits of its calling code', async () => {
  const line = await openPage()
  line.chooseCountry({ code: 'SG', name: '新加坡', phone_area: '65' })
  // Without a plus sign the leading `65` is part of the number, although it equals the
  // `phone_area`, which stands here without a plus as well.
  line.phone.value = '65812345'
  line.detect()
  await vi.waitFor(() => expect(line.isChoosing.value).toBe(true))
  const [singtel] = line.operators.value
  if (singtel) line.chooseOperator(singtel)
  expect(line.line()).toEqual({ operator_id: 4, phone: '65812345', phone_area: '65' })
})

it('drops the operator of a number that was changed meanwhile', async () => {
  const line = await openPage()
  // The lookup for the first number is held while the second one is typed and answered, so the
  // answers come in reverse order.
  const release = holdNext('getOperatorList')
  line.phone.value = '0123456789'
  line.detect()
  await typeNumber(line, '0183456789')
  release()
  // Gives the late answer a turn to be handled; checking at once would pass even if it did replace
  // the operator.
  await new Promise(resolve => setTimeout(resolve))
  expect(line.operator.value?.name).toBe('U Mobile')
})

it('sells nothing of the former operator when the products of the next fail', async () => {
  const line = await openPage()
  await typeNumber(line, '0123456789')
  // Only now, as the first operator's products had to load before there was something to clear.
  vi.mocked(httpRequest).mockRejectedValue(new Error('offline'))
  const [, celcom] = line.operators.value
  if (celcom) line.chooseOperator(celcom)
  await vi.waitFor(() => expect(line.products.state.value).toBe('failed'))
  expect(line.products.data.value).toBeUndefined()
})

it('fills in the last line again, with the operator that the user had chosen', async () => {
  const line = await openPage()
  await typeNumber(line, '0123456789')
  // The third operator is not the one that detection finds for this number, so meeting it again
  // below shows that the remembered choice wins.
  const [, , mobile] = line.operators.value
  if (mobile) line.chooseOperator(mobile)
  line.remember()

  // Opened within the same test because storage is emptied between tests.
  const next = await openPage()
  await vi.waitFor(() => expect(next.operator.value?.name).toBe('U Mobile'))
  expect(next.phone.value).toBe('0123456789')
})

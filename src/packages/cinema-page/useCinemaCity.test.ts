/*
 * Checks what useCinemaCity reports when the list of cities fails, never answers or comes late.
 * Timers are faked, so seconds of waiting pass at once, and the name of the place is known right
 * away; only the answer of getCity1 differs.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { getCity1 } from '@/api/movie'
import { cityAt } from '@/common/address/city'
import { useCinemaCity } from './useCinemaCity'

vi.mock('@/api/movie')
vi.mock('@/common/address/city', async original => ({ ...(await original<object>()), cityAt: vi.fn() }))
vi.mock('@/platform/page-hooks', () => ({ onUnload: vi.fn() }))

const HERE = { lat: 3.15, lng: 101.71 }
const KUALA_LUMPUR = { cityId: 2, cityName: '吉隆坡', cityPinyin: 'J' }

beforeEach(() => {
  vi.useFakeTimers()
  vi.spyOn(console, 'warn').mockReturnValue()
  vi.mocked(cityAt).mockResolvedValue('吉隆坡市')
})

it.each([
  ['refused', () => Promise.reject(new Error('no'))],
  ['not answered', () => new Promise<never>(() => {})],
])('shows films when the list of cities is %s', async (_, answer) => {
  vi.mocked(getCity1).mockImplementation(answer)
  const onChange = vi.fn()
  const { label, locate } = useCinemaCity({ onChange })
  locate(HERE)
  // A list that never answers can only be given up, and that has to happen within these 3 seconds.
  await vi.advanceTimersByTimeAsync(3000)
  expect(onChange).toHaveBeenCalledExactlyOnceWith(false)
  expect(label.value).toBe('吉隆坡市')
})

it('takes the city that is found late', async () => {
  vi.mocked(getCity1).mockImplementation(
    () => new Promise(resolve => setTimeout(() => resolve([KUALA_LUMPUR]), 8000)),
  )
  const onChange = vi.fn()
  const { city, locate } = useCinemaCity({ onChange })
  locate(HERE)
  await vi.advanceTimersByTimeAsync(8000)
  expect(city.value).toEqual(KUALA_LUMPUR)
  // Once without a city when the wait ends, once more with the city that arrives after 8 seconds.
  expect(onChange).toHaveBeenCalledTimes(2)
})

import { beforeEach, expect, it, vi } from 'vitest'
import { findPlaceAt } from '@/common/address/web-map'
import { createEventBus } from '@/platform/event-bus'
import { closePage } from '@/platform/pages'
import { navPage } from '@/utils/route'
import { useMapPlace } from './useMapPlace'

const page = { query: { lat: '3.1', lng: '101.7' }, channel: createEventBus<Record<string, unknown>>() }
vi.mock('@/common/address/web-map', () => ({
  hasWebMap: true,
  findPlaceAt: vi.fn(),
  searchMapPlaces: vi.fn(),
}))
vi.mock('@/platform/page-hooks', () => ({ usePage: () => page, onLoad: (run: () => void) => run() }))
vi.mock('@/platform/pages')
vi.mock('@/utils/route', async original => ({ ...(await original<object>()), navPage: vi.fn() }))
vi.mock('@/utils/toast')

const at = (lat: number, name: string) => ({ lat, lng: 101.7, name, address: `${name}路` })
const settle = () => new Promise(resolve => setTimeout(resolve))

beforeEach(() => {
  vi.resetAllMocks()
})

it('offers the address of the last tap, whichever lookup answers last', async () => {
  const answers: ((place: ReturnType<typeof at>) => void)[] = []
  vi.mocked(findPlaceAt).mockImplementation(() => new Promise(resolve => answers.push(resolve)))
  const { place, markers, addMarker } = useMapPlace()
  await settle()
  addMarker({ lat: 3.2, lng: 101.7 })
  answers[1]?.(at(3.2, '新'))
  await settle()
  answers[0]?.(at(3.1, '旧'))
  await settle()
  expect([place.value?.name, markers.value]).toEqual(['新', [{ lat: 3.2, lng: 101.7 }]])
})

it('hands the place to the page that waits for it, else to a new address', () => {
  const chosen = at(3.2, 'A & B')
  const { confirmAddress } = useMapPlace()
  confirmAddress(chosen)
  expect(navPage).toHaveBeenCalledExactlyOnceWith(
    `/system-page/add-address/index?addressString=${encodeURIComponent(JSON.stringify(chosen))}`,
    'redirect',
  )
  const answer = vi.fn()
  page.channel.once('result', answer)
  confirmAddress(chosen)
  expect(answer).toHaveBeenCalledExactlyOnceWith(chosen)
  expect(closePage).toHaveBeenCalledOnce()
  expect(navPage).toHaveBeenCalledOnce()
})

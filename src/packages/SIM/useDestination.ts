import { ref } from 'vue'
import { onShow } from '@/platform/page-hooks'
import { isText, recordOf } from '@/platform/shape'
import { getStorageSync, setStorageSync } from '@/platform/storage'
import { navPage, pageUrl } from '@/utils/route'

export interface Destination {
  title: string
  id: number
}

const DESTINATION_KEY = 'SIMCountry'
const isDestination = recordOf<Destination>({ title: isText })

/** The list of destinations hands its choice over through the device's storage. */
export const storeDestination = (destination: Destination) => setStorageSync(DESTINATION_KEY, destination)
/** A choice of an earlier visit must not reach the next page that asks. */
export const forgetDestination = () => setStorageSync(DESTINATION_KEY, '')

export function useDestination(changed: () => void) {
  const country = ref('')

  onShow(() => {
    const chosen = getStorageSync(DESTINATION_KEY, isDestination)
    if (!chosen) return
    forgetDestination()
    country.value = chosen.title
    changed()
  })

  function choose(names: string[] = []) {
    const list = names.map((title, id): Destination => ({ title, id }))
    navPage(pageUrl('/SIM/country', { list: JSON.stringify(list) }))
  }

  return { country, choose }
}

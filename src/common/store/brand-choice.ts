import type { BranchStore } from '@/api/store'
import type { Id } from '@/api/wire'
import { isId } from '@/platform/shape'
import { getStorageSync, setStorageSync } from '@/platform/storage'

/** What the user last picked of an outside brand; an empty text where the brand told nothing. */
interface BrandChoice {
  storeCode: string
  storeName: string
  storeImage: string
  address: string
  lat: Id
  lng: Id
}

export function keepBrandChoice(brand: string, branch: BranchStore) {
  const choice: BrandChoice = {
    storeCode: branch.storeCode ?? '',
    storeName: branch.name || branch.storeName || '',
    storeImage: branch.mainPic,
    address: branch.address,
    lat: branch.lat,
    lng: branch.lng,
  }
  setStorageSync('brand', brand)
  for (const [name, value] of Object.entries(choice)) setStorageSync(`${brand}_${name}`, value)
  setStorageSync(`${brand}_current`, branch)
}

/** The pick, as long as it is the branch in question: another one's name and address would mislead. */
export function readBrandChoice(brand: string, storeCode: string): BrandChoice | null {
  const stored = (name: keyof BrandChoice) => String(getStorageSync(`${brand}_${name}`, isId) ?? '')
  if (!brand || !storeCode || stored('storeCode') !== storeCode) return null
  return {
    storeCode,
    storeName: stored('storeName'),
    storeImage: stored('storeImage'),
    address: stored('address'),
    lat: stored('lat'),
    lng: stored('lng'),
  }
}

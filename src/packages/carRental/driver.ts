import type { DriverRecord } from '@/api/car-rental'
import { isId, isText, recordOf } from '@/platform/shape'
import { getStorageSync, removeStorageSync, setStorageSync } from '@/platform/storage'

/** On an order form: who looks over a shoulder learns no number. */
export const maskIdNumber = (id: string) =>
  id.length < 7 ? id : `${id.slice(0, 3)}${'*'.repeat(12)}${id.slice(-4)}`

export const maskPhone = (phone: string) => phone.replace(/^(\d{3})\d{4}(\d{4})$/, '$1****$2')

const CHOSEN_DRIVER = 'driverData'
const isDriver = recordOf<DriverRecord>({ id: isId, user_name: isText, id_no: isText, phone: isText })
export const handDriverOver = (driver: DriverRecord) => setStorageSync(CHOSEN_DRIVER, driver)
/** The driver that the list has handed over, once. */
export function takeDriver(): DriverRecord | undefined {
  const driver = getStorageSync(CHOSEN_DRIVER, isDriver) ?? undefined
  if (driver) removeStorageSync(CHOSEN_DRIVER)
  return driver
}

let edited: DriverRecord | undefined
/** To the page that changes a driver: in memory, because an identity number has no place in an address. */
export function handDriverToEdit(driver: DriverRecord) {
  edited = driver
}
export function takeDriverToEdit() {
  const driver = edited
  edited = undefined
  return driver
}

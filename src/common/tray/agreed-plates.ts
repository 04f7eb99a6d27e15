import type { OwnPage } from '@/base/useOwnPage'

/**
 * Plates that the user has agreed to and that wait for a payment. They are known only while the app runs: the
 * pages in between name the plate in their address, where anybody can write one.
 */
const agreed = new Set<string>()

export const keepAgreement = (plate: string) => void agreed.add(plate)
/** An agreement counts once. */
export const takeAgreement = (plate: string) => agreed.delete(plate)

export const askForPlate = (plate: string, own: OwnPage) =>
  own.ask({ title: '确认绑定该托盘吗', content: plate, showCancel: true })

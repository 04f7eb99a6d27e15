import type { Id } from '@/api/wire'
import request, { outgoing } from '@/utils/request'

interface SealActivity {
  seal: {
    id: Id
    name: string
    /** Picture of one stamp */
    image: string
    rule: string
    /** How many stamps earn a voucher */
    collect_seal_number: number
  }
  time: { starttime: string; endtime: string }
  /** The user's stamps, one entry each */
  records: unknown[]
  /** Names the voucher. */
  goods: string
}

export const getSealsApi = (id: Id) =>
  request.get<SealActivity>('api/user.seals.collection_seals/getSeals', { id })

/** `point_set` is what a stamp's contacts measure on the screen; the server knows whose it is. */
export const offlineSealApi = ({ id, point_set }: { id: Id; point_set: number }) =>
  request.post<unknown>('api/user.seals.collection_seals/offlineSeal', { id, point_set })

export const exchangeApi = ({ id }: { id: Id }) =>
  outgoing(() => request.post<unknown>('api/user.seals.collection_seals/exchange', { id }))

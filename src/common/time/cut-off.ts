import type { CutTime } from '@/api/order/operation'
import type { Id } from '@/api/wire'

type CutOff = Pick<CutTime, 'cut_time' | 'pre_day'>

/**
 * The next cut-off, in the device's local time. `pre_day` counts from the day on which the batches were
 * loaded, so a strip that stays open over midnight keeps its cut-offs.
 */
export function cutOffMoment({ cut_time, pre_day }: CutOff, loadedAt: number, now: number) {
  const [hours = 0, minutes = 0] = cut_time.split(':').map(Number)
  const moment = new Date(loadedAt)
  moment.setDate(moment.getDate() + pre_day)
  moment.setHours(hours, minutes, 0, 0)
  while (moment.getTime() < now) moment.setDate(moment.getDate() + 1)
  return moment.getTime()
}

export function remainingTime(cutOff: CutOff, loadedAt: number, now: number) {
  const seconds = Math.floor((cutOffMoment(cutOff, loadedAt, now) - now) / 1000)
  return { hour: Math.floor(seconds / 3600), minutes: Math.floor(seconds / 60) % 60, second: seconds % 60 }
}

/** Only a batch that can be seen may be chosen: the one chosen before, else the first. */
export function firstBatch(offered: CutTime[], chosen: Id | null) {
  return offered.find(({ id }) => String(id) === String(chosen)) ?? offered[0]
}

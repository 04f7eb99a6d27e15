import type { JielongActivity } from '@/api/jielong'

/** A group chain's page is opened by its id, or by a scanned code such as "jielong_id-12&from-qr". */
export function readChainId({ jielong_id = '', scene = '' }: { jielong_id?: string; scene?: string }) {
  const part = scene.split('&').find(text => text.includes('jielong_id'))
  return jielong_id || (part?.split('-')[1] ?? '')
}

type Times = Pick<JielongActivity, 'timestamp' | 'start_time' | 'end_time'>

/** To the start while that lies ahead, then to the end; 0 afterwards. Undefined where the times don't tell. */
export function secondsLeft({ timestamp, start_time = 0, end_time }: Times) {
  if (timestamp === undefined) return undefined
  if (start_time > timestamp) return start_time - timestamp
  if (end_time === undefined) return undefined
  return start_time < timestamp ? Math.max(0, end_time - timestamp) : 0
}

export const CHAIN_RUNNING = 1
export const CHAIN_STATES: Record<number, string> = {
  0: '活动已关闭',
  [CHAIN_RUNNING]: '参与下单',
  2: '活动未开始',
  3: '活动已结束',
}

const SHOWN_FACES = 3
export const joinedText = (faces: readonly string[]) =>
  `${faces.length < SHOWN_FACES ? '' : '...等'}${faces.length}人已经参与`
export const shownFaces = (faces: readonly string[]) => faces.slice(0, SHOWN_FACES)

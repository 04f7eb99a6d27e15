import { Capacitor, CapacitorHttp } from '@capacitor/core'
import type { HttpRequest } from './http'
import { withinTime } from './time-limit'

/**
 * Behind fetch a POST knows neither a limit nor an end: given up, it would still go out minutes later. Here
 * connecting and answering have a limit each, and nothing counts as lost before the phone has given it up, too.
 */
export async function postNatively({ timeout, body, ...request }: HttpRequest) {
  const limits = { connectTimeout: timeout, readTimeout: timeout }
  const { status, data } = await withinTime(2 * timeout, () =>
    CapacitorHttp.request({ ...request, ...limits, data: body }),
  )
  return { status, data: Capacitor.getPlatform() === 'ios' ? inOrder(data) : data }
}

/** An iPhone hands an object over with its fields in any order, another one each time: their names give them one. */
function inOrder(value: unknown): unknown {
  if (Array.isArray(value)) return value.map(inOrder)
  if (typeof value !== 'object' || value === null) return value
  const fields = Object.entries(value).sort(([one], [other]) => (one < other ? -1 : 1))
  return Object.fromEntries(fields.map(([name, field]) => [name, inOrder(field)]))
}

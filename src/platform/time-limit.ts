/**
 * Gives a transfer up after a time (ms). Native HTTP doesn't listen to the signal, so the wait itself
 * ends too.
 */
export async function withinTime<T>(time: number, transfer: (signal: AbortSignal) => Promise<T>): Promise<T> {
  const limit = new AbortController()
  const timer = setTimeout(() => limit.abort(), time)
  const late = new Promise<never>((_, reject) => {
    limit.signal.addEventListener('abort', () => reject(new Error('timeout')))
  })
  try {
    return await Promise.race([transfer(limit.signal), late])
  } finally {
    clearTimeout(timer)
  }
}

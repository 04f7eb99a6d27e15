/** How long (ms) a paid order is asked whether the server has heard of it */
const LIMIT = 4000
const PAUSE = 800
const pause = (time: number) => new Promise(resolve => setTimeout(resolve, time))

/** Providers tell the server late. Until then the order's own page would ask for the money again. */
export async function untilTold(isPaid: () => Promise<boolean | undefined>) {
  const end = Date.now() + LIMIT
  const looks = async () => {
    while (Date.now() < end && (await isPaid()) === false) await pause(PAUSE)
  }
  // On a bad connection a single look may take longer.
  await Promise.race([looks(), pause(LIMIT)])
}

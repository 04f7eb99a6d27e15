/** How long (ms) a page waits for what stands beside its main thing */
const PATIENCE = 3000

/**
 * What a page can do without: refused or slow, the page goes on with `without`. Whoever can still use a late
 * answer keeps the promise itself.
 */
export function aside<T, W>(
  answer: Promise<T>,
  without: W,
  log: string,
  patience = PATIENCE,
): Promise<T | W> {
  const late = new Promise<W>(resolve => setTimeout(() => resolve(without), patience))
  const settled = answer.catch(error => {
    console.warn(log, error)
    return without
  })
  return Promise.race([settled, late])
}

import { shallowRef } from 'vue'

/** The newest answer to what is asked again and again; a failure leaves the last one standing. */
export function useAnswer<T>(ask: () => Promise<T>, failed: (error: unknown) => void) {
  const answer = shallowRef<T>()
  let newest = 0

  async function load() {
    const run = ++newest
    try {
      const data = await ask()
      if (run === newest) answer.value = data
    } catch (error) {
      if (run === newest) failed(error)
    }
  }

  return { answer, load }
}

/** For what the user can do without: the log is enough. */
export const noted = (text: string) => (error: unknown) => console.warn(`[mine-page]${text}`, error)

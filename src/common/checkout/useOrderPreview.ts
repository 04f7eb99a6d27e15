import { onScopeDispose, ref } from 'vue'
import { toApiError } from '@/utils/request'

type PriceFailure = (error: unknown) => void

/**
 * Has the order priced for the choices made so far. Answers may overtake one another: only the one to the
 * newest choices counts.
 */
export function useOrderPreview<Asked, Answer>({
  price,
  request,
  whenReady,
  onAnswer,
  onFailure,
}: {
  price: (asked: Asked) => Promise<Answer>
  /** The choices made so far */
  request: () => Asked
  /** What an answer is read with */
  whenReady: () => Promise<unknown>
  onAnswer: (answer: Answer, asked: Asked) => void
  onFailure: PriceFailure
}) {
  const isPricing = ref(false)
  /** No answer came to the newest choices: the price shown, if any, is an older one. */
  const isLost = ref(false)
  let newest = Promise.resolve(false)
  let turns = 0
  let isOver = false

  async function ask(turn: number, fail: PriceFailure): Promise<boolean> {
    const isNewest = () => turn === turns && !isOver
    const asked = request()
    isPricing.value = true
    let isPriced = true
    try {
      const [answer] = await Promise.all([price(asked), whenReady()])
      if (isNewest()) {
        isLost.value = false
        onAnswer(answer, asked)
      }
    } catch (error) {
      isPriced = false
      if (isNewest()) {
        isLost.value = !toApiError(error).answered
        fail(error)
      }
    }
    if (isOver) return false
    if (turn !== turns) return newest
    isPricing.value = false
    return isPriced
  }

  /** Resolves with whether the newest choices have their price, by this call or by a later one. */
  function priceOrder(fail = onFailure): Promise<boolean> {
    newest = ask(++turns, fail)
    return newest
  }

  onScopeDispose(() => {
    isOver = true
  })

  return { isPricing, isLost, priceOrder }
}

import { onScopeDispose, ref } from 'vue'
import { getOrderPreInfoApi, type OrderPreview, type OrderPreviewRequest } from '@/api/order/create'

/**
 * Has the order priced for the choices made so far. Answers may overtake one another: only the one to the
 * newest choices counts.
 */
export function useOrderPreview({
  request,
  whenReady,
  onAnswer,
  onFailure,
}: {
  request: () => OrderPreviewRequest
  /** What an answer is read with */
  whenReady: () => Promise<unknown>
  onAnswer: (answer: OrderPreview, asked: OrderPreviewRequest) => void
  onFailure: (error: unknown) => void
}) {
  const isPricing = ref(false)
  let newest = Promise.resolve(false)
  let turns = 0
  let isOver = false

  async function ask(turn: number, fail: (error: unknown) => void): Promise<boolean> {
    const isNewest = () => turn === turns && !isOver
    const asked = request()
    isPricing.value = true
    let isPriced = true
    try {
      const [answer] = await Promise.all([getOrderPreInfoApi(asked), whenReady()])
      if (isNewest()) onAnswer(answer, asked)
    } catch (error) {
      isPriced = false
      if (isNewest()) fail(error)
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

  return { isPricing, priceOrder }
}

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
  let newest = 0

  async function priceOrder() {
    const turn = ++newest
    const asked = request()
    isPricing.value = true
    try {
      const [answer] = await Promise.all([getOrderPreInfoApi(asked), whenReady()])
      if (turn === newest) onAnswer(answer, asked)
    } catch (error) {
      if (turn === newest) onFailure(error)
    } finally {
      if (turn === newest) isPricing.value = false
    }
  }

  onScopeDispose(() => {
    newest = -1
  })

  return { isPricing, priceOrder }
}

import type { Id } from '@/api/wire'
import { useBillPayment } from '@/common/pay/useBillPayment'

/** Pays an order that exists at the platform's counter. `left`: the user went away without paying. */
export const useOrderPayment = (orderType: string, paid: (id: Id) => void, left?: (id: Id) => void) =>
  useBillPayment({ orderType, create: async ({ id }: { id: Id }) => id, paid, left })

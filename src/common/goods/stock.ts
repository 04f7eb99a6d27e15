/** Whether a stock is a number of pieces: -1 is unlimited, and of some goods the server says nothing. */
export const isCounted = (stock?: number): stock is number => stock !== undefined && stock !== -1

export const isSoldOut = (stock?: number) => isCounted(stock) && stock <= 0

type Price = number | string | null | undefined

/** The price to strike through; one that is not higher would make a discount look like a rise. */
export const higherPrice = (former: Price, now: Price) => (Number(former) > Number(now) ? former : undefined)

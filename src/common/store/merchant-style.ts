interface PageBlock {
  name?: string
  config?: { merchantStyle?: unknown }
}

/** The blocks of a designed page; an empty record stands for none. */
export type PageBlocks = readonly PageBlock[] | Record<string, never>

/** The card style that a designed page chooses for its stores; 1 without a choice. */
export function getShowInfoTitle(blocks: PageBlocks): number {
  const list = Array.isArray(blocks) ? blocks.find(({ name }) => name === 'MerchantList') : undefined
  return Number(list?.config?.merchantStyle) || 1
}

import type { Id } from '@/api/wire'
import { parseUrl } from '@/platform/pages'

/** What the single-store tab is told when it is shown. */
export interface StoreTabParameters {
  sid?: Id
  system_brand_id?: Id
  delivery_type: Id
  table_id: Id
  /** The nearest branch of the tab's brand; 0 while unknown */
  nearest_id: Id
}

export interface Table {
  sid: Id
  table_id?: Id
}

const queryOf = (path = '') => parseUrl(path).query

/** The tab's path names its store or its brand; a scanned table wins. */
export function storeTabParameters(
  path: string | undefined,
  { table, deliveryType, nearestId }: { table?: Table; deliveryType?: Id; nearestId: Id },
): StoreTabParameters {
  const { sid = '', system_brand_id } = queryOf(path)
  const store = table ? { sid: table.sid } : system_brand_id ? { system_brand_id } : { sid }
  return {
    ...store,
    delivery_type: deliveryType || 1,
    table_id: table?.table_id ?? '',
    nearest_id: nearestId,
  }
}

/** The way of eating that a link to the tab asks for: the value of its last pair. */
export const deliveryTypeOf = (link: string) => Object.values(queryOf(link)).at(-1)

/** The nearest branch of the tab's brand */
export const findNearestBranch = (path: string) => findBranch(queryOf(path).system_brand_id || 0)

export async function findBranch(system_brand_id: Id): Promise<Id | undefined> {
  const { getBrandStoreListApi } = await import('@/api/store')
  const [branch] = await getBrandStoreListApi({ system_brand_id, keywords: '' })
  return branch?.id
}

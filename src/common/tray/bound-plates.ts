import { getIngOrderApi } from '@/api/tray'

/** The plates of the meal under way */
export const loadBoundPlates = async () => Object.keys((await getIngOrderApi()).data?.list ?? {})

/*
 * Builds picture addresses; BASE_URL must end with a slash.
 */
import { BASE_URL } from '@/config'

export const HEADER_PICTURE = `${BASE_URL}uploads/images/202504111126153f4340075.png`
export const PASSPORT_SAMPLE = `${BASE_URL}uploads/images/202504111419131f68c4515.png`

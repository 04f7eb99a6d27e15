/*
 * Creates the shared API client, with 30 seconds per call, and gathers the request helpers for
 * import from one place.
 */
import { BASE_URL } from '@/config'
import { Request } from './request'

export { ApiError, emptyAnswer, isEmptyAnswer, isLoginExpired, toApiError } from './api-error'
export { type Outgoing, outgoing } from './outgoing'

export default new Request({ baseURL: BASE_URL, timeout: 30000 })

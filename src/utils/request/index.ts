import { BASE_URL } from '@/config'
import { Request } from './request'

export type { ApiError } from './request'
export { isLoginExpired, toApiError } from './request'

export default new Request({ baseURL: BASE_URL, timeout: 30000 })

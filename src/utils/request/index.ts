import { BASE_URL } from '@/config'
import { Request } from './request'

export { ApiError, isLoginExpired, toApiError } from './api-error'

export default new Request({ baseURL: BASE_URL, timeout: 30000 })

/*
 * Asks for the customer service entry, whose `service_url` may be missing.
 */
import request from '@/utils/request'

interface ServiceInfo {
  service_url?: string
}

export const service = (data: Record<string, never> = {}) =>
  request.post<ServiceInfo>('api/user.home.home/kefu', data)

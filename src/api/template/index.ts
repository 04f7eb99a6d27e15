import request from '@/utils/request'

/** Ids of the message templates that the user is asked to subscribe to before an order; any may be missing. */
export interface MessageTemplates {
  order?: { delivery_assign?: string; cancel?: string; end?: string }
  tangshi?: { pay?: string; end?: string; pickup_notice?: string }
}

export const getWxTemplateIdDataApi = () =>
  request.get<MessageTemplates>('api/system.template.WxTemplate/templateList')

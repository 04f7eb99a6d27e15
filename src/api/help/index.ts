import type { Id, Page } from '@/api/wire'
import request from '@/utils/request'

export const getHelpListDataApi = (data: Page) =>
  request.post<{ id: number; title: string }[]>('api/user.help.index/index', data)

/** The article is the first entry; `content` is rich text. */
export const getHelpDetailDataApi = (id: Id) =>
  request.post<{ title: string; content: string }[]>('api/user.help.index/details', { id })

interface ServiceScene {
  /** Non-zero: the floating customer-service button is shown. */
  is_index_show?: number
  icon?: string
  /** 1 customer-service entry, 2 a call to `mobile`, anything else no contact. */
  is_scene?: number
  mobile?: string
}

export const getHelpSceneInfoApi = () => request.get<{ scene: ServiceScene }>('api/user.system.scene/index')

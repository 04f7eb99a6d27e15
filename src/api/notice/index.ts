import type { Id } from '@/api/wire'
import request from '@/utils/request'

export const getNoticeDetailInfoApi = (id: Id) =>
  request.get<{ detail: { title: string; content: string } }>('api/user.home.home/noticeDetail', { id })

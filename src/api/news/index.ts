import type { Id } from '@/api/wire'
import request from '@/utils/request'

interface NewsItem {
  id: Id
  thumb: string
  title: string
  desc: string
}

const SLIDES = 'api/user.news.Index/slideList'

export const getSchoolBanApi = () => request.get<{ thumb: string }[]>(SLIDES)

export const getSchoolNewsApi = () => request.get<NewsItem[]>('api/user.news.Index/newslist')

export const getSchoolBanInfoApi = (slide?: { id: Id }) => request.get<{ thumb: string }[]>(SLIDES, slide)

/** The first entry is the news. */
export const getSchoolNewsInfoApi = (news: { id: Id }) =>
  request.get<{ title: string; content: string }[]>('api/user.news.Index/newsDetail', news)

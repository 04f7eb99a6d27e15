/*
 * Serves campus news from constants: slides, a list of articles and the text of one. The list and
 * the detail call agree on ids only through the position in NEWS, as no id is stored.
 */
import type * as client from '@/api/news'
import { Refusal } from '../../kit/api'
import type { Area } from '../../kit/area'
import { bannerPath } from '../../kit/pictures/paths'

/**
 * An article's id is its position plus one, so inserting a row anywhere but at the end changes the
 * ids after it.
 */
const NEWS: [picture: string, title: string, desc: string, text: string[]][] = [
  [
    'campus',
    '校园美食节本周五开幕',
    '三十二个摊位，从椰浆饭到手冲咖啡',
    [
      '本周五上午十点到晚上八点，学生中心广场将摆出三十二个美食摊位，一半由学生社团经营。',
      '凭学生证可在入口领取一张 RM3 的代用券。雨天活动移至体育馆一楼。',
    ],
  ],
  [
    'fresh',
    '第二食堂新增鲜果窗口',
    '每天早上七点半，现切水果 RM4 起',
    ['第二食堂一楼东侧新开鲜果窗口，供应时间为早上七点半到下午四点。', '自带餐盒每份优惠 50 仙。'],
  ],
  [
    'night',
    '考试周图书馆延长开放',
    '夜宵可送到图书馆南门',
    ['下周一起连续两周，图书馆开放至凌晨一点。', '外卖请在南门取餐，阅览区内请勿用餐。'],
  ],
]
/**
 * Names of banners, chosen independently of the articles: 'drinks' has none.
 */
const SLIDES = ['campus', 'drinks', 'fresh']

/** The news of a campus */
export const newsArea: Area = {
  calls({ open }) {
    open.get<typeof client.getSchoolBanApi>('api/user.news.Index/slideList', ({ origin }) =>
      SLIDES.map(name => ({ thumb: origin + bannerPath(name) })),
    )
    // Leaves out the text, which only the detail call sends.
    open.get<typeof client.getSchoolNewsApi>('api/user.news.Index/newslist', ({ origin }) =>
      NEWS.map(([picture, title, desc], place) => ({
        id: place + 1,
        thumb: origin + bannerPath(picture),
        title,
        desc,
      })),
    )
    open.get<typeof client.getSchoolNewsInfoApi>('api/user.news.Index/newsDetail', ({ input, origin }) => {
      // Undoes the plus one of the list: id 1 reads NEWS[0], while 0 reads NEWS[-1], which is
      // undefined and refused.
      const news = NEWS[input.number('id') - 1]
      if (!news) throw new Refusal('资讯不存在')
      const [picture, title, , text] = news
      // The picture stands above the text as part of the HTML, and each line of the text becomes a
      // paragraph of its own. The lines are inserted as they are, so they have to be valid HTML.
      const image = `<p><img src="${origin}${bannerPath(picture)}" alt=""></p>`
      return [{ title, content: image + text.map(line => `<p>${line}</p>`).join('') }]
    })
  },
}

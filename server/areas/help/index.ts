/*
 * Answers the help centre from a fixed list of articles and gives the client its service phone
 * number. The list call sends titles with an id, and the detail call uses that id to find the
 * text.
 */
import { type Api, Refusal } from '../../kit/api'
import type { Area } from '../../kit/area'
import { servicePage } from './service-page'

/**
 * An article's id is its place in this list, so inserting or moving one changes the ids after it.
 */
const ARTICLES: [title: string, content: string][] = [
  ['订单多久能送到？', '市中心一般 30 到 45 分钟。下单页会显示预计送达时间，雨天和高峰期会稍长。'],
  ['怎么申请退款？', '商家接单前可在订单详情直接取消，款项原路退回；接单后请先联系商家，再申请退款。'],
  ['支持哪些支付方式？', '支持余额、微信支付、支付宝、银行卡与 Touch ’n Go 电子钱包。'],
  ['可以改送餐地址吗？', '骑手取餐前，请联系商家或客服协助修改。距离变化较大时需要重新下单。'],
  ['少送或送错怎么办？', '请在订单完成后 24 小时内，附上照片申请售后，我们会尽快处理。'],
  ['发票怎么开？', '在“我的 - 开票助手”选择订单，填写抬头后提交，电子发票会寄到您的邮箱。'],
]

function helpCalls({ open }: Api) {
  open.post('api/user.help.index/index', ({ input }) =>
    input.page(
      ARTICLES.map(([title], place) => ({ id: place + 1, title })),
      20,
    ),
  )
  open.post('api/user.help.index/details', ({ input }) => {
    // Ids start at 1: id 1 reads index 0, while 0 or 7 finds nothing and is refused.
    const article = ARTICLES[input.number('id') - 1]
    if (!article) throw new Refusal('文章不存在')
    return [{ title: article[0], content: `<p>${article[1]}</p>` }]
  })
  open.get('api/user.system.scene/index', () => ({
    scene: { is_index_show: 0, icon: '', is_scene: 2, mobile: '03-2788 1818' },
  }))
}

export const helpArea: Area = { calls: helpCalls, web: servicePage }

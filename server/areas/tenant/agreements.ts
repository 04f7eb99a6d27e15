// Short documents in the place of the tenant's own.

const paper = (title: string, updated: string, sections: [heading: string, ...paragraphs: string[]][]) =>
  `<h2 style="text-align:center">${title}</h2><p style="color:#888;text-align:center">更新日期：${updated}</p>` +
  sections
    .map(
      ([heading, ...paragraphs], index) =>
        `<h3>${index + 1}. ${heading}</h3>${paragraphs.map(text => `<p>${text}</p>`).join('')}`,
    )
    .join('')

/**
 * The keys are the names the app sends to getAgreement, so renaming one leaves its page empty.
 * Section numbers come from the order of the rows: a section put in the middle renumbers those
 * after it. The texts go into the page as HTML unchanged, so a literal angle bracket or ampersand
 * in them has to be written as an entity.
 */
export const agreements: Record<string, string> = {
  'member:agreement': paper('Velnora 用户协议', '2026年1月1日', [
    [
      '关于本协议',
      '欢迎使用 Velnora。本协议说明您在马来西亚使用点餐、支付及订单配送等服务时，您与我们各自的权利和义务。',
    ],
    ['您的账号', '请使用本人的手机号注册，并妥善保管密码和验证码。发现账号被他人使用时，请立即联系客服。'],
    [
      '下单与付款',
      '商品价格、配送费和优惠以您提交订单时页面显示的金额为准，货币为马来西亚令吉（RM）。',
      '订单提交成功后由商家接单；商家无法接单时，已付款项将原路退回。',
    ],
    ['取消与退款', '商家接单前您可以随时取消订单。接单后的退款申请由商家处理，您可以请平台介入。'],
    ['联系我们', '对本协议有任何疑问，请通过“我的”页面联系在线客服。'],
  ]),
  'member:privacy_policy': paper('Velnora 隐私政策', '2026年1月1日', [
    ['我们收集的信息', '手机号用于登录和配送联系；收货地址与位置用于查找附近的商家；订单记录用于售后服务。'],
    [
      '信息的使用',
      '我们只在完成您的订单所需的范围内，把姓名、电话和地址提供给商家和配送员。',
      '我们不会出售您的个人信息。',
    ],
    ['位置权限', '只有在您允许后，我们才会读取您的位置。您可以随时在手机设置中关闭。'],
    ['您的权利', '您可以在“个人资料”中查看和更正您的信息，也可以在“系统设置”中注销账号。'],
  ]),
}

import { getAbnormalOrderApi } from '@/api/tray'
import { wantEarlierMeal } from '@/common/tray/earlier-meal'
import type { OpenPage } from '@/platform/pages'
import { isLoggedIn } from '@/utils/auth'
import { navPage } from '@/utils/route'
import { showModal } from '@/utils/toast'

/** A canteen tray that was left unpaid is brought up on the page that shows the user's account. */
export async function remindOfUnpaidTray(page: OpenPage) {
  if (!isLoggedIn() || !(await getAbnormalOrderApi()).data) return
  const opens = await showModal(
    {
      title: '订单未支付',
      content: '您有订单未支付，请前往订单详情进行支付！',
      confirmText: '前往支付',
      showCancel: true,
    },
    page,
  )
  if (!opens) return
  wantEarlierMeal()
  navPage('/tray-page/order/orderDetail')
}

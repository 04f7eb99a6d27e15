/*
 * Takes a bargain from a tap to the cart. `take` first asks for consent if the day's bargains are
 * used up; then goods with specs go to the dialog through `offer` and `isChoosing`, while others
 * are added at once and their store page opens.
 */
import { ref, shallowRef } from 'vue'
import type { BargainGoods } from '@/api/bargain'
import { useGuardedAction } from '@/base/useGuardedAction'
import { useOwnPage } from '@/base/useOwnPage'
import { addBargain } from '@/common/cart/changes'
import { hasSpecs } from '@/common/goods/spec-choice'
import { type StoreVisit, storePageLink } from '@/common/store/opening'
import { requireLogin } from '@/utils/login-page'
import { showModal } from '@/utils/toast'
import { isUsedUp } from './bargains'
import type { Offer } from './OfferDialog.vue'

const CONSENT = {
  title: '提示',
  content: '您已超过当日特价活动下单最多次数限制，如继续下单会以原价下单，是否继续？',
  showCancel: true,
}

/**
 * A bargain on its way into its store's cart, where the user then is. `OfferDialog` makes the choices of
 * a goods that has some.
 */
export function useBargain(visitOf?: (goods: BargainGoods) => StoreVisit) {
  const own = useOwnPage()
  const offer = shallowRef<Offer | null>(null)
  const isChoosing = ref(false)

  const { run: take } = useGuardedAction(
    async (goods: BargainGoods & { desc?: string }) => {
      const atRegularPrice = isUsedUp(goods)
      // Refusing ends it here, before the cart or the dialog has changed.
      if (atRegularPrice && !(await showModal(CONSENT))) return
      const { sid, goods_id, is_haodian, custom_links, title, thumb, desc } = goods
      const visit = visitOf?.(goods)
      if (hasSpecs(goods)) {
        // The dialog shows what will be paid: the regular price after consent, otherwise the
        // bargain's; a missing price becomes 0.
        const price = (atRegularPrice ? goods.price : goods.discount_price) ?? 0
        offer.value = { id: goods_id, sid, title, image: thumb, desc, price, is_haodian, custom_links, visit }
        // Set after `offer`, so the dialog never opens on the goods chosen before.
        isChoosing.value = true
      } else if (requireLogin()) {
        // Awaited, so a failed request leaves the user where they are.
        await addBargain({ sid, goods_id })
        own.open(storePageLink({ id: sid, is_haodian, custom_links }, visit))
      }
    },
    { log: '[bargain]添加到购物车失败' },
  )

  return { offer, isChoosing, take }
}

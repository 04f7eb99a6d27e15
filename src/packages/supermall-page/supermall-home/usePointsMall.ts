/*
 * Joins the user's points, a paged goods list and the exchange. The points record also carries the
 * categories, so choosing one has an effect only once it has loaded; the choice sets the id that
 * later page requests read and starts the list over. The exchange is given a callback that reloads
 * both points and goods.
 */
import { ref, shallowRef } from 'vue'
import { getClass, getUserIntegral, type PointsGoods, signInApi } from '@/api/creditshop'
import type { Id } from '@/api/wire'
import { useGuardedAction } from '@/base/useGuardedAction'
import { useLoadOnShow } from '@/base/useLoadOnShow'
import { usePageData } from '@/base/usePageData'
import { usePagedList } from '@/base/usePagedList'
import { specsOf } from '@/common/points/prices'
import { NO_SPEC, usePointsExchange } from '@/common/points/usePointsExchange'
import { showToast } from '@/utils/toast'

/** The user's points, the goods of one category at a time, and the exchange. */
export function usePointsMall() {
  const record = usePageData(getUserIntegral, { log: '[supermall]积分获取失败' })

  const currentCateIndex = ref(0)
  // A plain variable, read when a page is requested; it is empty until a category is chosen.
  let cid: Id = ''
  const goods = usePagedList({
    load: page => getClass({ page, cid }),
    // The server decides how long a page is: only an empty one ends the list.
    pageSize: 1,
    key: ({ id }) => id,
  })
  useLoadOnShow(goods.refresh)

  function chooseCategory(place: number) {
    const category = record.data.value?.categorys[place]
    if (!category) return
    currentCateIndex.value = place
    cid = category.id
    // The id must be set before this, or the first page would still be asked for the former
    // category.
    goods.restart()
  }

  const { run: signIn, pending: isSigningIn } = useGuardedAction(
    async () => {
      const { msg } = await signInApi()
      showToast({ title: msg || '签到成功' })
      // Loads the record again, so that the points shown include the sign-in.
      await record.load()
    },
    { log: '[supermall]签到失败', reload: record.load },
  )

  const { exchange, payment } = usePointsExchange(() => Promise.all([record.load(), goods.refresh()]))

  const seleItem = shallowRef<PointsGoods>()
  const showPop = ref(false)
  function buy(item: PointsGoods) {
    // Goods without specs have nothing to pick and skip the popup.
    if (!specsOf(item).length) return exchange(item, NO_SPEC)
    seleItem.value = item
    showPop.value = true
  }
  function buySpec(spec: number) {
    showPop.value = false
    // The item was set by buy when it opened the popup.
    if (seleItem.value) exchange(seleItem.value, spec)
  }

  return {
    record,
    goods,
    currentCateIndex,
    chooseCategory,
    signIn,
    isSigningIn,
    exchange,
    payment,
    seleItem,
    showPop,
    buy,
    buySpec,
  }
}

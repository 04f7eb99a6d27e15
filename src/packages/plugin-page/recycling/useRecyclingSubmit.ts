/*
 * Submits an offer of one or several goods and then puts the list of records in the page's place.
 * The first picture of the offer serves as its mark: it names the submission and lets `isDone`
 * recognise the offer among the records. Success can thus be found in two ways, by the answer
 * itself or by that search, and both end in `finish`.
 */
import { ref } from 'vue'
import { gteRecoveryList, submitRecyclingApi } from '@/api/recycling'
import { useGuardedAction } from '@/base/useGuardedAction'
import { useOwnPage } from '@/base/useOwnPage'
import { useSingleSubmit } from '@/base/useSingleSubmit'
import { onBackPress } from '@/platform/page-hooks'
import { showToast } from '@/utils/toast'

const RECORDS = '/plugin-page/recycling/recyclingList'

/** Sends the goods, after which the records take the page's place. Until then leaving it asks first. */
export function useRecyclingSubmit(hasGoods: () => boolean) {
  const { ask, replace } = useOwnPage()
  const isSent = ref(false)
  onBackPress(
    () =>
      isSent.value ||
      !hasGoods() ||
      ask({ title: '提示', content: '商品还没有提交，确定离开吗？', showCancel: true }),
  )

  async function finish() {
    // Set before the toast is awaited, so that going back meanwhile no longer asks about unsent
    // goods.
    isSent.value = true
    await showToast({ title: '提交成功', icon: 'success' })
    replace(RECORDS)
  }

  /** Of the offer that is being sent: every upload has a name of its own. */
  let picture = ''
  const submit = useSingleSubmit({
    what: () => `recycling:${picture}`,
    maybe: '回收申请可能已经提交',
    again: '再次提交将重复申请',
    records: RECORDS,
    loading: '提交中...',
    async isDone() {
      const offers = await gteRecoveryList({ page: 1 })
      const pictures = offers.flatMap(({ order_list }) => order_list.flatMap(({ images }) => images))
      // Compares endings, so `/extra` is also found in a full address that ends with it. An offer
      // without a picture has no mark and never counts as found.
      const isOffered = Boolean(picture) && pictures.some(({ url }) => url.endsWith(picture))
      if (isOffered) await finish()
      return isOffered
    },
  })

  return useGuardedAction(
    async (offer: Parameters<typeof submitRecyclingApi>[0]) => {
      const [first] = 'goodsList' in offer ? offer.goodsList : [offer]
      // Must be set before `submit`, since `what` and `isDone` both read it.
      picture = first?.images[0]?.url ?? ''
      if (await submit(submitRecyclingApi(offer))) await finish()
    },
    { log: '[recycling]提交回收失败' },
  )
}

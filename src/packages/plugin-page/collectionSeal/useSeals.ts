import { computed, ref } from 'vue'
import { exchangeApi, getSealsApi, offlineSealApi } from '@/api/seals'
import type { Id } from '@/api/wire'
import { tellFailure } from '@/base/failure'
import { mayBeDone } from '@/base/sent'
import { useGuardedAction } from '@/base/useGuardedAction'
import { usePageData } from '@/base/usePageData'
import { useSingleSubmit } from '@/base/useSingleSubmit'
import { STAMP_SOUND } from '@/config'
import { playSound } from '@/platform/sound'
import { showToast } from '@/utils/toast'

/** How long (ms) a new stamp stays over the page before it joins the others */
const ON_SHOW = 1500

/** The user's stamps in an activity, and the voucher that they earn. */
export function useSeals(id: Id) {
  const page = usePageData(() => getSealsApi(id), { log: '[seals]集章活动获取失败' })
  /** Stamps that are still over the page */
  const arriving = ref(0)
  const owned = computed(() => Math.max(0, (page.data.value?.records.length ?? 0) - arriving.value))
  const missing = computed(() => (page.data.value?.seal.collect_seal_number ?? 0) - owned.value)

  /** Every stamp counts, also one that lands while another is being checked. */
  async function collect(point_set: number) {
    try {
      await offlineSealApi({ id, point_set })
    } catch (error) {
      tellFailure(error, '[seals]集章失败')
      // The stamp may have landed all the same.
      if (mayBeDone(error)) await page.load()
      return
    }
    const activity = page.data.value
    if (!activity) return
    arriving.value += 1
    page.data.value = { ...activity, records: [...activity.records, { id: activity.seal.id }] }
    showToast({ title: '集章成功' })
    playSound(STAMP_SOUND)
    setTimeout(() => {
      arriving.value -= 1
    }, ON_SHOW)
  }

  const submit = useSingleSubmit({
    what: `seals:${id}`,
    maybe: '奖励可能已经领取',
    again: '再次领取将再次消耗印章',
    reload: page.load,
  })
  const { run: claim, pending: isClaiming } = useGuardedAction(
    async () => {
      if (missing.value > 0) return
      if (!(await submit(exchangeApi({ id })))) return
      showToast({ title: '领取成功' })
      await page.load()
    },
    { log: '[seals]领取失败' },
  )

  return { page, arriving, owned, missing, collect, claim, isClaiming }
}

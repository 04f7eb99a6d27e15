import { computed, onScopeDispose, ref } from 'vue'
import { getIngOrderApi, type LiveTrayOrder } from '@/api/tray'
import { aside } from '@/base/aside'
import { usePageData } from '@/base/usePageData'
import { isSettled } from '@/common/tray/meal'
import { findUnpaidMeal } from '@/common/tray/unpaid-meal'
import { onShow, usePage } from '@/platform/page-hooks'

const POLL_TIME = 5000

interface Meal {
  order: LiveTrayOrder | null
  /** Over, but not paid */
  isDue: boolean
}

async function loadRunning(): Promise<Meal | undefined> {
  const { data: order } = await getIngOrderApi()
  return order && { order, isDue: false }
}
async function loadDue(): Promise<Meal | undefined> {
  const order = await findUnpaidMeal()
  return order && { order, isDue: true }
}

/**
 * The user's meal, current while dishes are weighed. An earlier one that is still to be paid shows when
 * none is under way or when it stands in the way of the next, and stays until it is paid.
 */
export function useLiveMeal({ isPaying, startsDue }: { isPaying: () => boolean; startsDue: boolean }) {
  const page = usePage()
  const now = ref(Date.now())
  let staysDue = startsDue
  let isDueKnown = true

  async function ask(): Promise<Meal> {
    const due = staysDue ? await loadDue() : undefined
    if (due) return due
    staysDue = false
    return (await loadRunning()) ?? askEarlier()
  }
  async function askEarlier(): Promise<Meal> {
    const earlier = await aside(loadDue(), null, '[tray-order]获取未支付订单失败')
    isDueKnown = earlier !== null
    staysDue = Boolean(earlier)
    return earlier ?? { order: null, isDue: false }
  }
  /** Only the scales change a meal: what is due stays as it is, and nothing becomes due until a meal is over. */
  async function follow(shown: Meal): Promise<Meal> {
    if (shown.isDue) return shown
    const running = await loadRunning()
    if (running) return running
    return shown.order || !isDueKnown ? askEarlier() : shown
  }

  const meal = usePageData(ask, { log: '[tray-order]获取订单失败' })
  const order = computed(() => meal.data.value?.order ?? null)
  /** Not while the scales may still change the price */
  const isPayable = computed(() => {
    const { order, isDue } = meal.data.value ?? {}
    return Boolean(order && (isDue || isSettled(order.modifyTime, now.value)))
  })

  async function refresh(renew: (shown: Meal) => Promise<Meal>) {
    // The order that is being paid stays as it is; a load of the page brings newer news than this one.
    if (!page.shown || isPaying() || meal.pending.value || !meal.data.value) return
    const before = meal.data.value
    try {
      const answer = await renew(before)
      if (!isPaying() && !meal.pending.value && meal.data.value === before) meal.data.value = answer
    } catch (error) {
      console.warn('[tray-order]更新订单失败', error)
    }
    now.value = Date.now()
  }
  const poll = setInterval(refresh, POLL_TIME, follow)
  onScopeDispose(() => clearInterval(poll))
  onShow(reason => reason === 'resume' && refresh(ask))

  async function showDue() {
    staysDue = true
    await meal.load()
  }

  return { meal, order, isPayable, showDue }
}

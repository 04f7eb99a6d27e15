import { computed, ref } from 'vue'
import {
  type BillStore,
  bindOrderApi,
  createPayBillOrderApi,
  getPayBillStoreInfoApi,
  getSidByCodeApi,
  getSidByImeiApi,
} from '@/api/paybill'
import type { Id } from '@/api/wire'
import { tellFailure } from '@/base/failure'
import { useOwnPage } from '@/base/useOwnPage'
import { useLoad } from '@/base/usePageData'
import { useBillPayment } from '@/common/pay/useBillPayment'
import { onShow, usePage } from '@/platform/page-hooks'
import { isLoggedIn } from '@/utils/auth'
import { openLoginPage, requireLogin } from '@/utils/login-page'
import { ApiError, toApiError } from '@/utils/request'
import { pageUrl } from '@/utils/route'
import { showToast } from '@/utils/toast'
import { type Launch, readLaunch, typeKey } from './launch'

const MISSING = '缺少参数'
const NO_LOGIN = new ApiError({ code: 0, msg: '请重新登录' })

interface PaidStore extends Partial<BillStore> {
  sid: Id
}

/** The id behind the code or the device; where nobody knows it, the address's own store. */
async function findStoreId({ code, imei, sid }: Launch): Promise<Id | undefined> {
  try {
    if (code) return (await getSidByCodeApi({ code })).data || sid
    if (imei) return (await getSidByImeiApi({ imei })).data || sid
  } catch (error) {
    // Whoever scanned a code that hangs in a store reads what the server has against it.
    if (!toApiError(error).answered || (code && !sid)) throw error
    console.error('[paybill-index]获取当面付店铺信息失败', error)
  }
  return sid
}

/**
 * An amount for a store: typed, named by the store's device, or that of an order which the store has made
 * out. Without a keypad nothing but the page itself starts the payment.
 */
export function useStorePayment({ hasKeypad }: { hasKeypad: boolean }) {
  const own = useOwnPage()
  const page = usePage()
  const launch = readLaunch(page.query)
  /** The store's own order, until it is paid */
  const boundId = ref(launch.orderId)
  const amount = ref('')
  /** The amount came with the launch and its payment has yet to begin. */
  let isDue = Boolean(launch.fee)
  let hasAskedForLogin = false

  const store = useLoad(
    () => (boundId.value ? bindOrder(boundId.value) : findStore()),
    '[paybill]获取店铺失败',
  )

  async function bindOrder(id: Id): Promise<PaidStore> {
    if (!isLoggedIn()) throw NO_LOGIN
    const { data } = await bindOrderApi({ id })
    if (boundId.value) amount.value = String(data.price)
    return { ...data, sid: data.id }
  }

  async function findStore(): Promise<PaidStore> {
    const { imei, fee } = launch
    const sid = imei && fee === undefined ? undefined : await findStoreId(launch)
    if (!sid) {
      own.ask({ title: '提示', content: MISSING })
      throw new ApiError({ code: 0, msg: MISSING })
    }
    return { sid }
  }

  /** The store can be paid without its name and picture. */
  async function loadHeader({ sid }: PaidStore) {
    try {
      store.data.value = { ...(await getPayBillStoreInfoApi({ id: sid })).store, sid }
    } catch (error) {
      tellFailure(error, '[paybill-index]获取当面付店铺信息失败')
    }
  }

  const bill = useBillPayment({
    orderType: 'paybill',
    create: (order: { sid: Id; price: number }) =>
      createPayBillOrderApi(order).map(({ order_id }) => order_id),
    // The store's device names it by a number, the page's address by a text.
    item: ({ sid, price }) => ({ sid: String(sid), price }),
    paid: id => {
      boundId.value = undefined
      showOrder(id)
    },
    left: (id, { hasFailed }) => hasFailed && showOrder(id),
    show: showOrder,
    dialog: true,
  })

  function showOrder(id: Id) {
    amount.value = ''
    isDue = false
    own.open(pageUrl('/order-page/paybill-order-detail/index', { id }))
    // The code's address would order once more when it is loaded again.
    const { sid } = store.data.value ?? {}
    if (launch.fee && sid) own.replace(pageUrl(`/${page.path}`, { sid }))
  }

  const canPay = computed(() => Boolean(store.data.value && (boundId.value || Number(amount.value) > 0)))

  async function pay() {
    const { sid } = store.data.value ?? {}
    if (!sid || !canPay.value || !requireLogin()) return
    if (boundId.value) await bill.payOrder(boundId.value)
    else await bill.pay({ sid, price: Number(amount.value) })
    if (bill.isOpen.value) isDue = false
  }

  const canBegin = () => !bill.isOpen.value && !bill.pending.value && own.isInFront()

  async function open() {
    if (!canBegin()) return
    const isNew = !store.data.value
    if (boundId.value && !isLoggedIn() && !hasAskedForLogin) askForLogin()
    if (isNew || boundId.value) await store.load()
    if (!store.data.value || store.error.value) return
    if (isNew && isDue) amount.value = String(launch.fee)
    if (store.data.value.title === undefined) await loadHeader(store.data.value)
    // Nothing is paid by itself to a store that the user can't read.
    const isWanted = isDue && store.data.value.title !== undefined
    const startsItself = boundId.value || (isWanted && (isNew || (!hasKeypad && isLoggedIn())))
    if (startsItself && canBegin()) await pay()
  }

  /** Once: who leaves the login without one finds the way to it on the page. */
  function askForLogin() {
    hasAskedForLogin = true
    showToast({ title: '请先登录' })
    setTimeout(() => own.isInFront() && openLoginPage(), 500)
  }

  onShow(reason => {
    if (reason !== 'resume') open()
  })

  return {
    /** What stands in place of the store is tried again with all that follows from it. */
    store: { ...store, load: open },
    amount,
    bill,
    canPay,
    pay,
    /** The amount of the store's own order stands. */
    isFixed: computed(() => Boolean(boundId.value)),
    press: (key: string) => {
      amount.value = typeKey(amount.value, key)
    },
  }
}

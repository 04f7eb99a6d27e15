import { computed, ref } from 'vue'
import { type BrandBalance, getBrandChainRechargeModelApi } from '@/api/credit'
import { getMallConfigApi } from '@/api/home'
import { getinfoData } from '@/api/store/member'
import { getUserInfoApi } from '@/api/user'
import type { Id } from '@/api/wire'
import { useLoadOnShow } from '@/base/useLoadOnShow'
import { useLoad } from '@/base/usePageData'
import { twoDecimals } from '@/common/money'
import { isLoggedIn } from '@/utils/auth'
import { pageUrl } from '@/utils/route'
import { showToast } from '@/utils/toast'

const keyOf = ({ type, id }: BrandBalance) => `${type}${id}`

/** Which balance is filled: of a store, of a brand or the platform's. */
export function useWallet(
  opened: { sid?: Id; brand_id?: Id },
  /** Undefined while it is not known whether the store has a balance of its own */
  ofStore: () => boolean | undefined,
) {
  const mall = useLoad(getMallConfigApi, '[balance-recharge]获取门店信息失败')
  const user = useLoad(getUserInfoApi, '[balance-recharge]获取用户信息失败')
  const model = useLoad(getBrandChainRechargeModelApi, '[balance-recharge]获取品牌余额失败')
  const store = useLoad(() => getinfoData({ sid: opened.sid ?? '' }), '[balance-recharge]获取门店余额失败')

  async function loadUser() {
    if (!isLoggedIn()) return
    await user.load()
    if (user.state.value === 'failed') showToast({ title: '获取用户信息失败' })
  }
  const load = () =>
    Promise.all([mall.load(), loadUser(), model.load(), ...(opened.sid ? [store.load()] : [])])
  useLoadOnShow(load)

  /** For an amount that is meant for one of them */
  async function askBrands() {
    await model.load()
    if (model.error.value) throw model.error.value
  }

  const brands = computed(() => model.data.value?.brandList ?? [])
  const hasBrands = computed(() => !ofStore() && (model.data.value?.is_open ?? 0) > 0)
  const chosen = ref('')
  const brand = computed(() => {
    if (!hasBrands.value) return null
    const isMeant = (row: BrandBalance) =>
      chosen.value
        ? keyOf(row) === chosen.value
        : model.data.value?.is_open === 1 && String(row.id) === opened.brand_id
    return brands.value.find(isMeant) ?? null
  })

  const isKnown = computed(
    () => ofStore() !== undefined && !(opened.brand_id && model.state.value !== 'ready'),
  )

  const platformBalance = computed(() => {
    const known = user.data.value
    if (known) return twoDecimals(known.userInfo.credit2)
    return isLoggedIn() ? '--' : '0.00'
  })
  const shown = computed(() => {
    if (ofStore()) {
      const { storeInfo, memberInfo } = store.data.value ?? {}
      return { title: storeInfo?.title, balance: storeInfo ? twoDecimals(memberInfo?.credit2) : '--' }
    }
    return brand.value ?? { title: mall.data.value?.title, balance: platformBalance.value }
  })

  const recordsUrl = computed(() =>
    pageUrl('/system-page/balance-list/index', {
      sid: ofStore() ? opened.sid : undefined,
      brand_id: brand.value?.type === 'brand' ? brand.value.id : undefined,
    }),
  )
  const choose = (row: BrandBalance) => {
    chosen.value = keyOf(row)
  }

  return { load, askBrands, shown, isKnown, brand, brands, hasBrands, choose, recordsUrl }
}

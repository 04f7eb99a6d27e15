import {
  type BranchStore,
  getBrandStoreListApi,
  getOrderDinnerStoreIdApi,
  getOrderDinnerStoreListApi,
} from '@/api/store'
import type { Id } from '@/api/wire'
import { useGuardedAction } from '@/base/useGuardedAction'
import { useOwnPage } from '@/base/useOwnPage'
import { appEvents } from '@/common/events'
import { keepBrandChoice } from '@/common/store/brand-choice'
import { FINDER_BRAND } from '@/config'
import { onLoad, usePage } from '@/platform/page-hooks'
import { getCurrentPages } from '@/platform/pages'
import { navBack, navPage, pageUrl } from '@/utils/route'
import { showToast } from '@/utils/toast'
import { recallBranch, rememberBranch } from './remembered-branch'

const STORE_PAGE = '/store-page/product-showcase/template-1'

interface BranchSearch {
  keywords: string
  /** Outside brands keep their branches by city. */
  cityId: Id
  /** A place that the user picked */
  lat?: number
  lng?: number
}

interface Chain {
  title: string
  /** Its branches depend on the city. */
  isByCity: boolean
  list: (search: BranchSearch) => Promise<BranchStore[]>
  choose: (branch: BranchStore) => unknown
}

function handBack(event: 'updateSid' | 'updateBranchId', id: Id) {
  appEvents.emit(event, id)
  navBack()
}

/** A brand of the platform: each branch is a store of it. */
function useSystemBrand(system_brand_id: string): Chain {
  const { tbrStor, isHome, delivery_type = 1 } = usePage().query

  function openBranch(branch: BranchStore) {
    rememberBranch(system_brand_id, branch)
    navPage(pageUrl(STORE_PAGE, { sid: branch.id, delivery_type, from: 'linkage' }))
  }
  // Whoever comes from the branch itself is looking for another one.
  const isOpen = (id: Id) => getCurrentPages().some(({ query }) => query.sid === String(id))
  onLoad(() => {
    const last = tbrStor || isHome ? undefined : recallBranch(system_brand_id)
    if (last && !isOpen(last.id)) openBranch(last)
  })

  return {
    title: '门店列表',
    isByCity: false,
    list: ({ keywords }) => getBrandStoreListApi({ markers: {}, system_brand_id, keywords }),
    choose(branch) {
      if (tbrStor) handBack('updateSid', branch.id)
      else if (isHome) handBack('updateBranchId', branch.id)
      else openBranch(branch)
    },
  }
}

/** A brand with a system of its own: the server knows which of the platform's stores stands for a branch. */
function useOutsideBrand(brand: string): Chain {
  const own = useOwnPage()
  const { tbrStor, delivery_type = 1 } = usePage().query

  const { run: choose } = useGuardedAction(
    async (branch: BranchStore) => {
      const { storeCode = '' } = branch
      const sid = (await getOrderDinnerStoreIdApi({ type: brand, storeCode }))?.sid
      if (!own.isInFront()) return
      if (!sid) return showToast({ title: '该门店暂不支持点餐' })
      if (tbrStor) return handBack('updateSid', sid)
      keepBrandChoice(brand, branch)
      navPage(pageUrl(STORE_PAGE, { sid, storeCode, brand, delivery_type, from: 'linkage' }))
    },
    { log: '[linkage]获取门店失败', loading: '加载中' },
  )

  return {
    title: '大牌优惠天天享',
    isByCity: true,
    list: search => getOrderDinnerStoreListApi({ ...search, type: brand }),
    choose,
  }
}

export function useChain(): Chain {
  const { system_brand_id, brand } = usePage().query
  return system_brand_id ? useSystemBrand(system_brand_id) : useOutsideBrand(brand || FINDER_BRAND)
}

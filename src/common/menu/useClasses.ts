import { computed, ref, shallowRef } from 'vue'
import { checkExchangeApi, type RedpacketExchange } from '@/api/meal-redpacket'
import { getCategorys, getClassChild } from '@/api/store'
import type { Id } from '@/api/wire'
import { useOwnPage } from '@/base/useOwnPage'
import { useLoad } from '@/base/usePageData'
import { isLoggedIn } from '@/utils/auth'
import { toFullCategory } from './goods'

interface Catalogue {
  /** The tree of classes; without it the server's own choice */
  template_id?: Id
  /** The store for which a red packet may be upgraded */
  sid: Id
}

/** A goods catalogue in two levels: the chosen class's child classes are the sections of its menu. */
export function useClasses({ template_id, sid }: Catalogue) {
  const classes = useLoad(() => getCategorys({ template_id }), '[store-template-1]获取分类列表失败')
  const tabClassifyEnd = ref(0)
  const chosen = computed(() => classes.data.value?.[tabClassifyEnd.value])

  const answer = useLoad(
    () => getClassChild({ cid: chosen.value?.id ?? '' }),
    '[store-template-1]获取店铺商品列表失败',
  )
  const goodsData = computed(() => {
    // What came with the classes stands until the answer is there.
    const sent = chosen.value?.child?.filter(({ goods }) => goods?.length) ?? []
    return (answer.data.value ?? sent).map(({ icon, ...row }) => toFullCategory({ ...row, thumb: icon }))
  })
  const loaded = computed(() => answer.data.value !== undefined || goodsData.value.length > 0)

  function selectTopClass(position: number) {
    tabClassifyEnd.value = position
    answer.data.value = undefined
    answer.load()
  }

  const expansion_data = shallowRef<RedpacketExchange | null>(null)
  const { isInFront } = useOwnPage()
  async function checkExchange() {
    if (!sid || !isLoggedIn()) return
    try {
      const offer = await checkExchangeApi(sid)
      // The offer stands above whatever is on the screen by then.
      if (offer.data && isInFront()) expansion_data.value = offer
    } catch (error) {
      console.warn('[store-template-1]检查红包膨胀失败', error)
    }
  }

  async function load() {
    checkExchange()
    await classes.load()
    if (classes.data.value?.length && !classes.error.value) selectTopClass(0)
  }

  return {
    classes,
    tabClassifyEnd,
    goodsData,
    loaded,
    failed: computed(() => Boolean(answer.error.value) && !answer.pending.value),
    loading: answer.pending,
    loadGoods: answer.load,
    selectTopClass,
    expansion_data,
    load,
  }
}

/*
 * Decides by the goods' brand how a user gets to choose, and loads what that way needs. Ordinary,
 * `lk` and `nx` goods open the specs dialog, combos and two fast-food brands open the combo
 * chooser, and `sbk` goods lead to a page of their own. The dialog opens empty and fills in later,
 * whereas the combo chooser opens only once its groups are there.
 */
import { type Ref, ref, shallowRef } from 'vue'
import { getGoodSpecInfoApi, getMaterialApi, initAttrsApi, initMaterialApi } from '@/api/store/good'
import { tellFailure } from '@/base/failure'
import { splitComboGroups } from '@/common/goods/combo'
import {
  createGroupedChoice,
  createLimitedChoice,
  createSpecChoice,
  type SpecChoice,
} from '@/common/goods/spec-choice'
import { ApiError } from '@/utils/request'
import { navPage, pageUrl } from '@/utils/route'
import { showLoading } from '@/utils/toast'
import type { StepperProps } from './props'

const UNAVAILABLE = new ApiError({ code: 0, msg: '获取商品规格信息失败' })

/** The ways to a goods' choice: the specs dialog, the combo chooser or a brand's page. */
export function useSpecChooser(
  props: StepperProps,
  open: Ref<boolean>,
  loadOptionCounts: () => Promise<void>,
) {
  /** Null while it loads. */
  const choice = shallowRef<SpecChoice | null>(null)
  const combo = shallowRef<ReturnType<typeof splitComboGroups>>()
  const comboOpen = ref(false)
  // Numbers each opening of the dialog, so that a slow answer for an earlier one cannot fill the
  // current one.
  let openings = 0

  const brandGoods = () => ({
    sid: props.sid ?? '',
    goods_id: props.goodId ?? '',
    storeCode: props.storeCode,
  })

  function openChooser() {
    const { sid, storeCode, goodId, goodPrice } = props
    // Brand goods without a name count as `combo`; goods without `is_api` get an empty brand and
    // so reach the plain dialog at the end.
    const brand = props.is_api ? props.brand || 'combo' : ''
    if (brand === 'combo' || brand === 'kfc' || brand === 'mcdonalds') openCombo(brand !== 'combo')
    else if (brand === 'nx') openDialog(loadGroupedChoice)
    else if (brand === 'sbk')
      navPage(
        pageUrl('/store-page/milkTeaSpecification/milkTeaSpecification', {
          sid,
          storeCode,
          goodId,
          goodPrice,
        }),
      )
    else
      openDialog(async () => {
        // For `lk` this call must succeed before the specs are asked for; a failure closes the
        // dialog.
        if (brand === 'lk') await initAttrsApi(brandGoods())
        const specs = await getGoodSpecInfoApi({ sid: sid ?? '', goodsId: goodId ?? '' })
        return props.hasFreeMaterials ? createSpecChoice(specs) : createLimitedChoice(specs)
      })
  }

  /** The dialog opens with the tap; its choices follow. */
  async function openDialog(load: () => Promise<SpecChoice>) {
    const opening = ++openings
    choice.value = null
    open.value = true
    try {
      // Both start together, and the choice appears only when both have ended, so it does not show
      // before its counts.
      const [loaded] = await Promise.all([load(), loadOptionCounts()])
      if (opening === openings) choice.value = loaded
    } catch (error) {
      // A failure is told only while its own dialog is still open.
      if (opening !== openings || !open.value) return
      open.value = false
      tellFailure(error, '[productSpecOperation]获取商品规格信息失败')
    }
  }

  async function prepareBrand() {
    const answer = await initMaterialApi(brandGoods())
    // An answer without data counts as a failure, so the groups are not requested after it.
    if (!answer.data) throw UNAVAILABLE
  }

  const loadGroups = () => getMaterialApi({ goods_id: props.goodId ?? '' })

  async function loadGroupedChoice() {
    await prepareBrand()
    return createGroupedChoice(await loadGroups())
  }

  async function openCombo(needsPreparation: boolean) {
    const endLoading = showLoading({ mask: true })
    try {
      if (needsPreparation) await prepareBrand()
      // Set before the chooser opens, so it never opens on the groups of an earlier goods.
      combo.value = splitComboGroups(await loadGroups())
      comboOpen.value = true
    } catch (error) {
      tellFailure(error, '[productSpecOperation]获取商品规格信息失败')
    } finally {
      // Runs after a failure too; otherwise the mask would keep blocking the page.
      endLoading()
    }
  }

  return { choice, combo, comboOpen, openChooser }
}

/*
 * Holds what the user has chosen to lower or raise the price, and derives from it the options on
 * screen, the amounts and the fields to send. Choices are kept as raw names and ids, and computed
 * values match them against the latest preview and offers, so a choice without its offer stops
 * counting at once. After a new preview is in place, settle() clears the names that no longer
 * match. A free order excludes a pack, a red packet and a voucher: choosing one side resets the
 * other.
 */
import { computed, type Ref, ref, shallowRef } from 'vue'
import {
  type FreeOrderOffer,
  gemMealRedpacketBuildVirtual,
  getRechargeFreChargeStatusApi,
  type MealRedPacketOffer,
  type OrderPreview,
} from '@/api/order/create'
import type { Id } from '@/api/wire'
import { payable, type ServiceChoice, totalCents } from './amount'
import {
  type BenefitOption,
  isOffered,
  NO_FREE_ORDER,
  type PackChoice,
  packFields,
  packPrice,
  redPacketOptions,
  toCoupon,
} from './red-packets'
import { useSurcharges } from './useSurcharges'

/**
 * A pack's red packet carries its pack's key, so it can't be mistaken for one of the user's own
 * with the same id: 5 stays 5, while 5 from pack "a" becomes "a/5".
 */
const nameOf = ({ id, packKey }: BenefitOption): Id => (packKey ? `${packKey}/${id}` : id)

/**
 * What lowers or raises the amount without asking the server: red packets, vouchers, surcharges, a pack of
 * red packets bought along, and the offer that makes the order free. A choice stays as long as it is offered:
 * what its condition counts, only the server knows.
 */
export function useBenefits(
  preview: Ref<OrderPreview | null>,
  service: Ref<ServiceChoice & { offersSurcharges: boolean }>,
) {
  const virtuallyRedEnvelope = shallowRef<MealRedPacketOffer | null>(null)
  const rechargeFreChargeInfo = shallowRef<FreeOrderOffer>(NO_FREE_ORDER)
  const tickedPack = shallowRef<PackChoice | null>(null)
  const redPacketName = ref<Id>('')
  /** Null until the user decides */
  const couponId = ref<Id | null>(null)
  const takesFreeOrder = ref(false)
  const { extras, surchargeFee, surchargePrices, memberChoice, switchSurchargeFeeStatus } = useSurcharges(
    preview,
    () => service.value.offersSurcharges,
  )

  // Everything below reads this and not the raw tick, so a pack whose offer is withdrawn leaves
  // the price and the sent fields together.
  const pack = computed(() =>
    tickedPack.value && isOffered(virtuallyRedEnvelope.value, tickedPack.value) ? tickedPack.value : null,
  )
  const redpacketData = computed(() => {
    const options = redPacketOptions(preview.value?.redPackets, virtuallyRedEnvelope.value, pack.value, {
      isDelivery: service.value.isDelivery,
      totalCents: totalCents(preview.value?.order ?? {}, service.value),
    })
    return options.map(option => ({ ...option, select: nameOf(option) === redPacketName.value }))
  })
  const couponData = computed(() => {
    const { coupons = [], tuangouquan_id = 0 } = preview.value ?? {}
    // Who holds a voucher to use at once uses the first.
    const chosen = couponId.value ?? (tuangouquan_id > 0 ? coupons[0]?.id : undefined)
    return coupons.map(coupon => ({ ...toCoupon(coupon), select: coupon.id === chosen }))
  })

  const redPacket = computed(() => redpacketData.value.find(({ select }) => select))
  const coupon = computed(() => couponData.value.find(({ select }) => select))

  // For an order of 27 with a surcharge of 2 and a red packet of 3, the paid price is "26.00".
  // Before the first preview an empty order stands in.
  const amounts = computed(() =>
    payable(preview.value?.order ?? {}, {
      ...service.value,
      surcharges: surchargePrices.value,
      redPacket: redPacket.value?.discount,
      coupon: coupon.value?.discount,
      pack: packPrice(virtuallyRedEnvelope.value, pack.value),
      rechargeMul: rechargeFreChargeInfo.value.rechargeMul,
    }),
  )
  const offersFreeOrder = computed(
    () => rechargeFreChargeInfo.value.status && Number(amounts.value.paidPrice) > 0,
  )
  // The wish is kept apart from the offer: if the paid price drops to 0 this turns 0, and it
  // returns to 1 once the offer applies again.
  const selectRechargeExemptionPrice = computed(() => (takesFreeOrder.value && offersFreeOrder.value ? 1 : 0))
  /** What stands on the button's side, and what the counter will ask. */
  const payablePrice = computed(() =>
    selectRechargeExemptionPrice.value ? amounts.value.recharge_exemption_price : amounts.value.paidPrice,
  )

  async function getRedEnvelope(sid: Id) {
    try {
      const offer = await gemMealRedpacketBuildVirtual(sid)
      // An answer without data counts as no offer. A failed request leaves the earlier offer in
      // place and is only logged, so the caller gets no rejection.
      virtuallyRedEnvelope.value = Object.keys(offer.data || {}).length ? offer : null
    } catch (error) {
      console.error('[submit-order]获取会员红包失败', error)
    }
  }

  async function getFreeOrderOffer(sid: Id) {
    try {
      rechargeFreChargeInfo.value = await getRechargeFreChargeStatusApi({ sid })
    } catch (error) {
      console.warn('[submit-order]获取霸王餐信息失败', error)
    }
  }

  /** Its red packets go with it. */
  function dropPack() {
    // This must come before the tick is cleared: the selected packet is looked up among options
    // that depend on the pack, and its key could no longer be read afterwards.
    if (redPacket.value?.packKey) redPacketName.value = ''
    tickedPack.value = null
  }

  function choosePack(choice: PackChoice | null) {
    takesFreeOrder.value = false
    // Clears the red packet of the pack ticked before; one of the user's own stays chosen.
    dropPack()
    tickedPack.value = choice
  }

  function handleRedpacketClickEvent(index: number) {
    const tapped = redpacketData.value[index]
    takesFreeOrder.value = false
    redPacketName.value = tapped && !tapped.select ? nameOf(tapped) : ''
  }

  function handleCouponClickEvent(index: number) {
    const tapped = couponData.value[index]
    takesFreeOrder.value = false
    // Empty and not null: null would let the voucher to use at once select itself again, right
    // after the user has tapped it away.
    couponId.value = tapped && !tapped.select ? tapped.id : ''
  }

  function setRechargeExemptionPrice(takes: boolean) {
    tickedPack.value = null
    redPacketName.value = ''
    couponId.value = ''
    takesFreeOrder.value = takes
  }

  /** A new price: what is no longer offered is no longer chosen, nor is it when it comes back. */
  function settle() {
    if (!redPacket.value) redPacketName.value = ''
    // Back to null, so that a voucher to use at once may be proposed again. An empty id, the
    // user's refusal, is left as it is.
    if (couponId.value && !coupon.value) couponId.value = null
  }

  // Reads the matched options, not the raw choices, so an id that has lost its offer is sent as
  // undefined.
  const benefitFields = () => ({
    ...packFields(pack.value, redPacket.value),
    redpacketId: redPacket.value?.id,
    couponId: coupon.value?.id,
    tuangouquan_id: coupon.value?.id,
    memberChoice: memberChoice(),
    select_recharge_exemption_price: selectRechargeExemptionPrice.value,
  })

  return {
    virtuallyRedEnvelope,
    rechargeFreChargeInfo,
    pack,
    redpacketData,
    couponData,
    redPacketName,
    couponId,
    extras,
    surchargeFee,
    redPacket,
    coupon,
    amounts,
    payablePrice,
    offersFreeOrder,
    selectRechargeExemptionPrice,
    getRedEnvelope,
    getFreeOrderOffer,
    dropPack,
    choosePack,
    handleRedpacketClickEvent,
    handleCouponClickEvent,
    switchSurchargeFeeStatus,
    setRechargeExemptionPrice,
    settle,
    benefitFields,
  }
}

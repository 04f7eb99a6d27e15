import type { Area } from '../kit/area'
import { accountsArea } from './accounts'
import { affiliateArea } from './affiliate'
import { airportTransferArea } from './airport-transfer'
import { arrivalCardArea } from './arrival-card'
import { attractionsArea } from './attractions'
import { benefitsArea } from './benefits'
import { carRentalArea } from './car-rental'
import { chainsArea } from './chains'
import { checkoutArea } from './checkout'
import { cinemaArea } from './cinema'
import { circleArea } from './circle'
import { devArea } from './dev'
import { discountCardsArea } from './discount-cards'
import { errandsArea } from './errands'
import { groupBuyingArea } from './group-buying'
import { groupMealsArea } from './group-meals'
import { helpArea } from './help'
import { homeArea } from './home'
import { homestayArea } from './homestay'
import { householdArea } from './household'
import { invitationsArea } from './invitations'
import { invoicesArea } from './invoices'
import { localGuideArea } from './local-guide'
import { lockersArea } from './lockers'
import { logisticsArea } from './logistics'
import { luckyDrawArea } from './lucky-draw'
import { mallArea } from './mall'
import { mapArea } from './map'
import { marketArea } from './market'
import { membershipsArea } from './memberships'
import { mineArea } from './mine'
import { newsArea } from './news'
import { nutritionArea } from './nutrition'
import { ordersArea } from './orders'
import { paybillArea } from './paybill'
import { paymentsArea } from './payments'
import { phoneRechargeArea } from './phone-recharge'
import { picturesArea } from './pictures'
import { pointsMallArea } from './points-mall'
import { recyclingArea } from './recycling'
import { reservationArea } from './reservation'
import { simArea } from './sim'
import { stampsArea } from './stamps'
import { storesArea } from './stores'
import { tableBookingArea } from './table-booking'
import { tenantArea } from './tenant'
import { trayArea } from './tray'
import { uploadsArea } from './uploads'
import { visaArea } from './visa'
import { walletArea } from './wallet'
import { washPetArea } from './wash-pet'

/** Their records are seeded in this order. */
export const AREAS: Area[] = [
  accountsArea,
  storesArea,
  chainsArea,
  ordersArea,
  benefitsArea,
  checkoutArea,
  discountCardsArea,
  paymentsArea,
  householdArea,
  washPetArea,
  airportTransferArea,
  carRentalArea,
  errandsArea,
  homestayArea,
  invoicesArea,
  localGuideArea,
  lockersArea,
  logisticsArea,
  mallArea,
  cinemaArea,
  attractionsArea,
  paybillArea,
  phoneRechargeArea,
  simArea,
  pointsMallArea,
  luckyDrawArea,
  stampsArea,
  groupBuyingArea,
  groupMealsArea,
  recyclingArea,
  circleArea,
  marketArea,
  reservationArea,
  tableBookingArea,
  trayArea,
  nutritionArea,
  visaArea,
  arrivalCardArea,
  walletArea,
  affiliateArea,
  mineArea,
  membershipsArea,
  invitationsArea,
  newsArea,
  homeArea,
  tenantArea,
  mapArea,
  helpArea,
  uploadsArea,
  picturesArea,
  devArea,
]

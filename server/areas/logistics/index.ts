/*
 * Answers the app's logistics calls by joining the parcels, the shipments packed from them and the
 * price list. A parcel is reported or claimed, reaches the shelf, is packed into a shipment with a
 * bill, and is then paid and tracked. Handlers on open.post work without a user, while those that
 * touch someone's own data use plain post and take the user from the call. Rules that change
 * parcels or shipments live in their own modules; the ones kept here concern addresses, estimates,
 * tracking and payment.
 */
import type * as client from '@/api/logistics'
import { type Api, Refusal } from '../../kit/api'
import type { Area } from '../../kit/area'
import { toRinggit } from '../../kit/money'
import { gridIconPath } from '../../kit/pictures/paths'
import type { Platform } from '../../kit/platform'
import { owned } from '../../kit/users'
import { addressesOf } from '../accounts/addresses'
import { ordersOf } from '../payments/line-orders'
import { goPay, payTypes } from '../payments/service-pay'
import { stampSound } from '../stamps/sound'
import {
  claim,
  parcelRecord,
  parcels,
  parcelsOf,
  putInStorage,
  report,
  seedParcels,
  unclaimed,
  withdraw,
} from './parcels'
import {
  applyPack,
  findShipment,
  STATUSES,
  seedShipments,
  shipmentRecord,
  shipments,
  statusOf,
  trackOf,
  UNPAID,
} from './shipments'
import { CATEGORIES, chargedWeight, freightOf, LINES, WAREHOUSE } from './tariff'

/** Which of the saved addresses shipments go to */
const destinations = owned((): { uid: number; addressId: number }[] => [])

/** Parcels from China: to the warehouse, packed together, and on to Malaysia. */
function calls({ open, post }: Api, platform: Platform) {
  open.post<typeof client.getWarehouseAddressApi>(
    'api/user.logistics.tool/getWarehouseAddress',
    () => WAREHOUSE,
  )
  post<typeof client.getDefaultAddressApi>('api/user.logistics.tool/getDefaultAddress', ({ user }) => {
    // Choices are appended, so the last entry for the user is the current one. The id is looked up
    // again among the saved addresses, and one deleted since gives an empty object instead of
    // stale data.
    const chosen = destinations(platform).findLast(({ uid }) => uid === user.uid)?.addressId
    const saved = addressesOf(platform, user).find(({ id }) => id === chosen)
    if (!saved) return {}
    const { id, address, number, realname, mobile, phoneArea } = saved
    return { id, address: `${address} ${number}`, realname, mobile, phone_area: phoneArea }
  })
  post('api/user.logistics.tool/saveDefaultAddress', ({ user, input }) => {
    const addressId = input.number('address_id')
    // Looking only through the user's own addresses keeps a foreign id from becoming their
    // destination.
    if (!addressesOf(platform, user).some(({ id }) => id === addressId)) throw new Refusal('地址不存在')
    destinations(platform).push({ uid: user.uid, addressId })
  })

  open.post<typeof client.getItemListApi>('api/user.logistics.tool/getItemList', () => CATEGORIES)
  post('api/user.logistics.package/report', call => report(platform, call))
  // Status 5 asks for parcels on the shelf; any other value gives those still on the way. Paging
  // comes before the records are built, so only the requested page is converted.
  post<typeof client.stockPendingListApi>('api/user.logistics.package/list', ({ user, input }) => ({
    list: input
      .page(parcelsOf(platform, user, input.number('status') === 5))
      .map(parcel => parcelRecord(platform, parcel, user)),
  }))
  post('api/user.logistics.package/cancelApply', call => withdraw(platform, call))
  // Part of a number is enough to find a parcel, and an empty search text matches every unclaimed
  // one.
  post<typeof client.claimListApi>('api/user.logistics.package/claimList', ({ input }) =>
    unclaimed(platform)
      .filter(({ trackingNo }) => trackingNo.includes(input.text('tracking_no').trim()))
      .map(({ trackingNo, arrivedAt }) => ({
        tracking_no: trackingNo,
        create_time: platform.clock.text(arrivedAt),
      })),
  )
  post('api/user.logistics.package/claim', call => claim(platform, call))
  post('api/user.logistics.package/putInStorage', call => putInStorage(platform, call))

  open.post<typeof client.getLineListApi>('api/user.logistics.tool/getLineList', () =>
    LINES.map(({ id, name }) => ({ id, name })),
  )
  post('api/user.logistics.package/applyPack', call => applyPack(platform, call))

  open.post<typeof client.estimatedFreightApi>(
    'api/user.logistics.tool/estimatedFreight',
    ({ input, origin }) => {
      const weight = input.number('weight')
      if (weight <= 0) throw new Refusal('请输入正确的重量')
      const size = ['length', 'width', 'height'].map(side => input.number(side))
      // Nothing heavier is flown or shipped.
      if (weight > 50) return []
      return LINES.map(line => ({
        id: line.id,
        name: line.name,
        price: `RM${toRinggit(freightOf(line, chargedWeight(weight, size)))}`,
        img_url: origin + gridIconPath(line.icon, line.hue),
        estimate_arrive_time: line.arrival,
      }))
    },
  )
  open.post<typeof client.shippingInfoApi>('api/user.logistics.tool/shippingInfo', ({ input }) => {
    const line = LINES.find(({ id }) => id === input.number('id'))
    if (!line) throw new Refusal('线路不存在')
    const { first_weight, continue_weight, weight_limit, length_limit, limit_desc, line_desc } = line
    return { first_weight, continue_weight, weight_limit, length_limit, limit_desc, line_desc }
  })
  // Waybills of shipments are tried first and answer with full tracking data, version 2. A number
  // the user reported themselves answers with version 1 and a page to open. A parcel reported by
  // someone else ends in the same refusal as an unknown number.
  post<typeof client.logisticsQueryApi>('api/user.logistics.tool/logisticsQuery', call => {
    const number = call.input.text('tracking_no').trim()
    const shipment = ordersOf(shipments(platform), call).find(({ waybill }) => waybill === number)
    if (shipment) return trackOf(platform, shipment)
    // The couriers in China have pages of their own.
    if (parcels(platform).some(({ uid, trackingNo }) => uid === call.user.uid && trackingNo === number))
      return { version: 1, url: `${call.origin}/api/courier/${encodeURIComponent(number)}` }
    throw new Refusal('未查询到该单号的物流信息')
  })

  open.post<typeof client.dictApi>('api/user.logistics.order/dict', ({ origin }) => ({
    order_status_list: STATUSES,
    payment_list: payTypes(origin),
  }))
  post<typeof client.getListApi>('api/user.logistics.order/list', call => {
    // Status 0 stands for no filter, as in the first row of STATUSES. The status is worked out
    // from the clock for each shipment, so filtering has to happen before paging or pages would
    // come out short.
    const status = call.input.number('order_status')
    const rows = ordersOf(shipments(platform), call).filter(
      shipment => !status || statusOf(platform, shipment) === status,
    )
    return { list: call.input.page(rows).map(shipment => shipmentRecord(platform, shipment)) }
  })
  post<typeof client.orderDetailApi>('api/user.logistics.order/detail', call =>
    shipmentRecord(platform, findShipment(platform, call)),
  )
  post<typeof client.goPayApi>('api/user.logistics.order/goPay', call => {
    const shipment = findShipment(platform, call)
    // An unpaid shipment that is not UNPAID is still being unpacked, and its price is not shown
    // yet. Paid bills pass this check on purpose: goPay answers those with its own refusal.
    if (!shipment.bill.paid && statusOf(platform, shipment) !== UNPAID)
      throw new Refusal('包裹打包后才能付款')
    return goPay(platform, call, shipment.bill)
  })
}

export const logisticsArea: Area = {
  calls,
  seed(platform) {
    seedParcels(platform)
    seedShipments(platform)
  },
  web(app) {
    app.get('/static/upload/scan-video.mp3', context =>
      context.body(stampSound(), 200, { 'Content-Type': 'audio/wav' }),
    )
    // Target of the version 1 answer of logisticsQuery. Only word characters and hyphens of the
    // number reach the HTML, so "SF 12&3" is shown as "SF123".
    app.get('/api/courier/:number', context =>
      context.html(`<!doctype html><html lang="zh-Hans"><meta charset="utf-8" />
<meta name="viewport" content="width=device-width, initial-scale=1" /><title>快递查询</title>
<body style="font:16px/1.8 system-ui,sans-serif;padding:24px"><h1>快递查询</h1>
<p>${context.req.param('number').replace(/[^\w-]/g, '')}</p><p>快件已由卖家发出，正在送往东莞集运仓。</p></body></html>`),
    )
  },
}

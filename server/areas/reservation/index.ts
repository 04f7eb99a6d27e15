/*
 * Answers the calls for browsing services, finding a free craftsman and time, and making, viewing
 * and cancelling bookings. The handlers registered through `open` do not look at the user, while
 * the bookings are reached through `get` and `post` and cut down to the caller's own. Free times
 * shown earlier are not relied on: a booking works out its slot once more before it is stored.
 */
import type * as client from '@/api/appointment'
import type { getBrandGoodsApi } from '@/api/store'
import { type Api, Refusal, type UserCall } from '../../kit/api'
import type { Area } from '../../kit/area'
import { avatarPath, goodsPath, gridIconPath } from '../../kit/pictures/paths'
import type { Platform } from '../../kit/platform'
import {
  BOOKED,
  bookingRecord,
  bookings,
  isFree,
  seedBookings,
  slotsOn,
  statusOf,
  timesFor,
} from './bookings'
import {
  craftsmanRecord,
  craftsmenFor,
  durationText,
  findCraftsman,
  findService,
  goodsRecord,
  reviewsUnder,
  SERVICES,
  servicesOf,
} from './craftsmen'

const DAY = 86_400_000
/** The filter of the app's "历史预约"; every other one is a status. */
const HISTORY = 4

function calls({ open, get, post }: Api, platform: Platform) {
  // The service ids are made from the branch that is asked for: sid 1 and place 3 give 13, which
  // findService can take apart again.
  open.get<typeof getBrandGoodsApi>('api/user.appointment.index/goods', ({ input, origin }) =>
    SERVICES.map((service, place) => ({
      id: input.number('sid') * 10 + place,
      title: service.title,
      image: origin + gridIconPath(service.icon, service.hue),
      appointment_num: service.booked,
      old_price: service.price,
      duration: durationText(service),
    })),
  )

  open.get<typeof client.clerkListApi>('api/user.appointment.clerk/clerkList', ({ input, origin }) => {
    const service = findService(input.number('appointment_goods_id'))
    const start = input.text('start_time')
    const craftsmen = craftsmenFor(service)
    // The end is taken from the matching slot, so it follows from the length of the service. A
    // start that is no slot, such as 15:10, has no end, and the filter below then leaves nobody.
    // Without a start everybody who does the service is listed.
    const end =
      start &&
      slotsOn(platform, start.slice(0, 10), service, craftsmen).find(slot => slot.start === start)?.end
    return craftsmen
      .filter(craftsman => !start || (end && isFree(platform, craftsman, start, end)))
      .map(craftsman => {
        // The client expects the name and picture under `clerk` here, so clerkInfo is taken out
        // and put back under that name.
        const { clerkInfo, ...record } = craftsmanRecord(craftsman, origin)
        return { ...record, clerk: clerkInfo, levelStr: craftsman.level }
      })
  })
  open.get<typeof client.getAppointmentTimeListApi>(
    'api/user.appointment.clerk/getAppointmentTimeList',
    ({ input, origin }) => {
      // A 0 means that nobody has been chosen; timesFor then looks at everyone who does the
      // service.
      const clerk = input.number('clerk_id')
      const service = findService(input.number('appointment_goods_id'))
      return timesFor(
        platform,
        service,
        clerk ? findCraftsman(clerk) : undefined,
        input.text('today_date'),
        origin,
      )
    },
  )
  open.get<typeof client.clerkIndexApi>('api/user.appointment.clerk/index', ({ input, origin }) => {
    const craftsman = findCraftsman(input.number('id'))
    return {
      clerk: craftsmanRecord(craftsman, origin),
      serviceList: servicesOf(craftsman).map(goodsRecord),
      comments: reviewsUnder(input.text('type')).map(({ nickname, face, daysAgo, pictures, ...review }) => ({
        ...review,
        user: { nickname, avatar: origin + avatarPath(face, 36) },
        addtime_cn: platform.clock.local(platform.clock.now() - daysAgo * DAY).date,
        images: pictures.map(icon => origin + goodsPath(icon, nickname)),
      })),
    }
  })

  open.get<typeof client.getAppointmentIndexApi>('api/user.appointment.order/index', ({ input, origin }) => ({
    clerk: craftsmanRecord(findCraftsman(input.number('clerk_id')), origin),
    goods: goodsRecord(findService(input.number('appointment_goods_id'))),
  }))
  open.get<typeof client.getTemplateListApi>('api/user.appointment.order/getTemplateList', () => [
    'appointment_made',
    'appointment_soon',
  ])

  post<typeof client.makeAppointmentApi>('api/user.appointment.order/makeAppointment', ({ input, user }) => {
    const service = findService(input.number('appointment_goods_id'))
    const craftsman = findCraftsman(input.number('clerk_id'))
    const start = input.text('start')
    // Only the chosen craftsman is considered, because a slot counts as free when any of those
    // passed in is. A start off the half-hour grid or too close to closing time finds no slot and
    // is refused like a taken one.
    const slot = slotsOn(platform, start.slice(0, 10), service, [craftsman]).find(one => one.start === start)
    if (!slot || slot.disabled) throw new Refusal('该时段已被预约，请选择其他时间')
    const id = platform.nextId()
    // The end comes from the slot and not from the request. For a 120-minute service at 16:30 that
    // is 18:30, whatever end the client sent.
    bookings(platform).push({
      uid: user.uid,
      id,
      service: service.id,
      craftsman: craftsman.id,
      start,
      end: slot.end,
      remark: input.text('remark'),
    })
    return { data: { id } }
  })

  // Gives a new array of the stored bookings, so a change to one of them, as in the cancelling, is
  // kept.
  const ownBookings = ({ user }: UserCall) => bookings(platform).filter(({ uid }) => uid === user.uid)
  function findBooking(call: UserCall) {
    const booking = ownBookings(call).find(({ id }) => id === call.input.number('id'))
    if (!booking) throw new Refusal('预约不存在')
    return booking
  }
  get<typeof client.appointmentDetailApi>('api/user.appointment.order/detail', call => {
    const booking = findBooking(call)
    // The record holds bare times such as "15:00"; the detail wants date and time, so these two
    // have to come after the spread to replace them.
    const { start: start_time, end: end_time } = booking
    return { data: { ...bookingRecord(platform, booking, call.origin), start_time, end_time } }
  })
  get<typeof client.myAppointmentApi>('api/user.appointment.order/myAppointment', call => {
    const filter = call.input.number('status')
    // Sorting the start texts in reverse puts the latest start first, and the page is cut only
    // after that.
    const rows = ownBookings(call)
      .filter(booking => {
        const status = statusOf(platform, booking)
        // A negative filter lets everything through. 4 gathers cancelled and finished bookings,
        // and any other number has to equal the status: 1 shows those still to come, 0 only the
        // cancelled.
        return filter < 0 || (filter === HISTORY ? status === 0 || status === 3 : status === filter)
      })
      .toSorted((a, b) => b.start.localeCompare(a.start))
    return call.input.page(rows).map(booking => bookingRecord(platform, booking, call.origin))
  })
  post<typeof client.cancelAppointmentApi>('api/user.appointment.order/cancelAppointment', call => {
    const booking = findBooking(call)
    // Anything but 1 is refused, so a booking that was already cancelled gets this answer too.
    if (statusOf(platform, booking) !== BOOKED) throw new Refusal('服务已开始，无法取消')
    // The booking is marked and not removed: isFree ignores it from now on and the hours are open
    // again, while the history still lists it.
    booking.cancelled = true
    return 1
  })
}

/** Services that are booked for a time. */
export const reservationArea: Area = { calls, seed: seedBookings }

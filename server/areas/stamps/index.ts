/*
 * Runs a stamp card on which five stamps buy a voucher. Each stamp is a row of its own in a shared
 * list, added by offlineSeal, counted by getSeals and used up by exchange. The activity itself is
 * a constant, and each call checks its id before anything else.
 */
import type * as client from '@/api/seals'
import { type Api, Refusal, type UserCall } from '../../kit/api'
import type { Area } from '../../kit/area'
import { logoPath } from '../../kit/pictures/paths'
import { type Platform, remove } from '../../kit/platform'
import { owned } from '../../kit/users'
import { TEST_USER } from '../accounts/test-user'
import { vouchers } from '../benefits/benefits'
import { findStore } from '../stores/catalog'
import { stampSound } from './sound'

const DAY = 86_400_000
const ACTIVITY = {
  id: 1,
  /** Where the voucher counts */
  sid: 1,
  needed: 5,
  /** What the contacts of the merchants' stamp measure, in px */
  shape: [380, 420],
}

const stamps = owned((): { uid: number; id: number }[] => [])
const stampsOf = (platform: Platform, { user }: UserCall) =>
  stamps(platform).filter(({ uid }) => uid === user.uid)

const check = ({ input }: UserCall) => {
  if (input.number('id') !== ACTIVITY.id) throw new Refusal('集章活动不存在')
}

function calls({ get, post }: Api, platform: Platform) {
  const SEALS = 'api/user.seals.collection_seals'
  const { clock } = platform

  // The dates move with the clock, from 10 days back to 50 days ahead, so the activity is always
  // running.
  get<typeof client.getSealsApi>(`${SEALS}/getSeals`, call => {
    check(call)
    return {
      seal: {
        id: ACTIVITY.id,
        name: '咖啡地图集章',
        image: call.origin + logoPath('hot-beverage', '咖啡地图'),
        rule: '到合作咖啡店消费任意一杯，请店员在本页盖章。\n集满五枚可换一张代金券，盖章不设每日上限。',
        collect_seal_number: ACTIVITY.needed,
      },
      time: {
        starttime: clock.text(clock.now() - 10 * DAY).slice(0, 10),
        endtime: clock.text(clock.now() + 50 * DAY).slice(0, 10),
      },
      records: stampsOf(platform, call).map(({ id }) => ({ id })),
      goods: `${findStore(platform, ACTIVITY.sid).title}RM5`,
    }
  })
  post<typeof client.offlineSealApi>(`${SEALS}/offlineSeal`, call => {
    check(call)
    const [least = 0, most = 0] = ACTIVITY.shape
    const measured = call.input.number('point_set')
    // Both limits are accepted: 380 and 420 pass, 379 and 421 are refused.
    if (measured < least || measured > most) throw new Refusal('印章不匹配，请重新盖章')
    stamps(platform).push({ uid: call.user.uid, id: platform.nextId() })
  })
  post<typeof client.exchangeApi>(`${SEALS}/exchange`, call => {
    check(call)
    // Takes the oldest five, so seven stamps leave two for the next voucher.
    const spent = stampsOf(platform, call).slice(0, ACTIVITY.needed)
    if (spent.length < ACTIVITY.needed) throw new Refusal('印章数量不足')
    // Compares the rows themselves, which works because filter and slice hand on the same objects.
    // It comes after the count check, so a refusal costs no stamps.
    remove(stamps(platform), stamp => spent.includes(stamp))
    vouchers(platform).push({
      ...{ id: platform.nextId(), uid: call.user.uid, sid: ACTIVITY.sid, title: '集章代金券' },
      ...{ discount: 500, condition: 0, endsAt: clock.now() + 30 * DAY },
    })
  })
}

/** One activity; its stamp has contacts in the corners of a square of 100 px. */
export const stampsArea: Area = {
  calls,
  // Four stamps, one short of a voucher, so a single stamping makes the exchange possible.
  seed(platform) {
    const { uid } = TEST_USER.user
    stamps(platform).push(...[1, 2, 3, 4].map(id => ({ uid, id })))
  },
  web(app) {
    app.get('/static/sounds/stamp.wav', context =>
      context.body(stampSound(), 200, { 'Content-Type': 'audio/wav' }),
    )
  },
}

/*
 * Registers the calls for benefits and students, and seeds the test user with red packets and
 * store vouchers. Start amounts in ringgit are stored as cents.
 */
import type { Area } from '../../kit/area'
import { toCents } from '../../kit/money'
import { TEST_USER } from '../accounts/test-user'
import { storeById } from '../stores/catalog'
import { redPackets, vouchers } from './benefits'
import { benefitCalls } from './calls'
import { RED_PACKETS, VOUCHERS } from './start'
import { studentCalls } from './students'

const DAY = 86_400_000

export const benefitsArea: Area = {
  calls(api, platform) {
    benefitCalls(api, platform)
    studentCalls(api, platform)
  },
  seed(platform) {
    // Ends are counted from the moment of seeding, so the packet with -2 days starts out expired
    // and fills that status.
    const terms = (discount: number, condition: number, days: number) => ({
      uid: TEST_USER.user.uid,
      discount: toCents(discount),
      condition: toCents(condition),
      endsAt: platform.clock.now() + days * DAY,
    })
    for (const [id, title, ...amounts] of RED_PACKETS)
      redPackets(platform).push({ id, sid: 0, title, ...terms(...amounts) })
    for (const [id, sid, ...amounts] of VOUCHERS)
      vouchers(platform).push({ id, sid, title: storeById(platform, sid)?.title ?? '', ...terms(...amounts) })
  },
}

/*
 * Answers a lookup by student number and name, and on a user's first success hands that student's
 * packets to them. A mark per user and student keeps later calls from giving the packets again,
 * while the answer still lists them.
 */
import type { findStudentRedpackets } from '@/api/meal-redpacket'
import { type Api, Refusal } from '../../kit/api'
import type { Platform } from '../../kit/platform'
import { marks } from '../../kit/users'
import { giveRedPackets } from './benefits'

const DAY = 86_400_000
const TERM = 30 * DAY
/** Amounts in ringgit */
const SUBSIDY = [
  { title: '午餐补贴', discount: 5, condition: 15 },
  { title: '晚餐补贴', discount: 8, condition: 25 },
]
const STUDENTS = [
  { number: 20260001, name: '陈小满', packets: SUBSIDY },
  { number: 20260002, name: '林晓彤', packets: [] },
]
const claims = marks()

/** Meal subsidies of students: found is given, once. */
export function studentCalls({ post }: Api, platform: Platform) {
  post<typeof findStudentRedpackets>(
    'api/user.home.Vadozedid/getVadoZedidListByStudentNo',
    ({ input, user }) => {
      const student = STUDENTS.find(
        ({ number, name }) => number === input.number('student_no') && name === input.text('name').trim(),
      )
      // The mobile number must be filled in but isn't compared with anything.
      if (!student || !input.text('mobile')) throw new Refusal('未找到该学生，请核对姓名、学号和手机号')
      // A known student without packets ends here, before a claim is marked.
      if (!student.packets.length) return undefined
      const endsAt = platform.clock.now() + TERM
      // Skipping this block doesn't change the shape of the answer, so a repeated call looks like
      // the first.
      if (!claims.has(platform, user, student.number)) {
        claims.set(platform, user, student.number)
        giveRedPackets(platform, user.uid, student.packets, endsAt)
      }
      const use_days_limit_text = platform.clock.text(endsAt).slice(0, 10)
      return { redpackets: student.packets.map(packet => ({ ...packet, use_days_limit_text })) }
    },
  )
}

import { toCents } from '../../kit/money'
import { type Platform, remove } from '../../kit/platform'
import { marks, owned, type User } from '../../kit/users'
import { type Benefit, benefitStatus, isUsed, redPackets } from '../benefits/benefits'

const DAY = 86_400_000
/** A friend's packet must be spent in this time for the inviter to earn one. */
const CHANCE = 3 * DAY
const TERM = 14 * DAY

export const CAMPAIGN = { id: 1, title: '邀请红包', discount: toCents(6), condition: toCents(25) }

interface Invitation {
  id: number
  /** The inviter */
  uid: number
  nickname: string
  at: number
  /** What the friend has got; friends from before the server's start have none. */
  friendPacket?: number
  /** What it has earned the inviter */
  reward?: number
}

export const invitations = owned((): Invitation[] => [])
const receipts = owned((): { uid: number; day: string }[] => [])
/** Packets of the campaign: only these can be merged. */
const campaignPackets = marks()

function grant(platform: Platform, user: Pick<User, 'uid'>, { title, discount, condition } = CAMPAIGN) {
  const id = platform.nextId()
  const endsAt = platform.clock.now() + TERM
  redPackets(platform).push({ id, uid: user.uid, sid: 0, title, discount, condition, endsAt })
  campaignPackets.set(platform, user, id)
  return id
}

const today = ({ clock }: Platform) => clock.local().date
export const hasReceived = (platform: Platform, { uid }: User) =>
  receipts(platform).some(receipt => receipt.uid === uid && receipt.day === today(platform))

/** Today's packet for the visitor, and a chance for who has invited them. */
export function receive(platform: Platform, user: User, inviter?: User) {
  receipts(platform).push({ uid: user.uid, day: today(platform) })
  const friendPacket = grant(platform, user)
  if (!inviter || inviter === user) return
  const { nickname } = user
  const at = platform.clock.now()
  invitations(platform).push({ id: platform.nextId(), uid: inviter.uid, nickname, at, friendPacket })
}

/** Friends from the days before, so that the campaign has something to show at once. */
export function bringFriends(platform: Platform, { uid }: User) {
  if (invitations(platform).some(row => row.uid === uid)) return
  const friends: [nickname: string, daysAgo: number, earned: boolean][] = [
    ['林晓彤', 0.4, false],
    ['Farid', 1.2, false],
    ['阿伟爱吃辣', 2, true],
    ['陈佳怡', 4, true],
    ['Mei Ling', 6, false],
  ]
  for (const [nickname, daysAgo, earned] of friends)
    invitations(platform).push({
      id: platform.nextId(),
      uid,
      nickname,
      at: platform.clock.now() - daysAgo * DAY,
      reward: earned ? grant(platform, { uid }) : undefined,
    })
}

/** Pays out for the friends who have spent their packet in time. */
export function rewardInviters(platform: Platform) {
  for (const invitation of invitations(platform)) {
    const packet = redPackets(platform).find(({ id }) => id === invitation.friendPacket)
    if (packet && !invitation.reward && isOpen(platform, invitation) && isUsed(platform, packet))
      invitation.reward = grant(platform, invitation)
  }
}

export const isOpen = ({ clock }: Platform, { at, reward }: Invitation) =>
  !reward && clock.now() < at + CHANCE

/** A reward that is gone has become part of a larger packet. */
export function rewardStatus(platform: Platform, { reward }: Invitation) {
  const packet = redPackets(platform).find(({ id }) => id === reward)
  return packet ? benefitStatus(platform, packet) : 2
}

export const mergeable = (platform: Platform, user: User) =>
  redPackets(platform).filter(
    packet =>
      packet.uid === user.uid &&
      campaignPackets.has(platform, user, packet.id) &&
      benefitStatus(platform, packet) === 1,
  )

export function merge(platform: Platform, user: User, packets: Benefit[]) {
  remove(redPackets(platform), packet => packets.includes(packet))
  grant(platform, user, {
    ...CAMPAIGN,
    title: '合成红包',
    discount: packets.reduce((total, { discount }) => total + discount, 0),
    condition: Math.max(...packets.map(({ condition }) => condition)),
  })
}

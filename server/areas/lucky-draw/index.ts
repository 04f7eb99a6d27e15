/*
 * Runs prize draws that close by the clock rather than by a stored flag. The lists of draws,
 * entries and invitations are the shared state, each reached through the platform; seed fills them
 * and the calls read or append. No result is stored: who won is worked out anew from the draw's id
 * and its members whenever a call asks. That holds together because submitting is refused from the
 * opening time on, so the members stop growing just when winners begin to show.
 */
import type * as client from '@/api/draw'
import { type Api, type GuestCall, Refusal } from '../../kit/api'
import type { Area } from '../../kit/area'
import { hash } from '../../kit/pictures/icons'
import { avatarPath, goodsPath, logoPath } from '../../kit/pictures/paths'
import { type Platform, part } from '../../kit/platform'
import { owned, userById } from '../../kit/users'
import { TEST_USER } from '../accounts/test-user'

const DAY = 86_400_000

interface Draw {
  id: number
  opensAt: number
  prizes: { id: number; title: string; num: number }[]
}
const draws = part((): Draw[] => [])
const entries = owned((): { uid: number; draw: number }[] => [])
/** Who brought whom to a draw */
const invitations = owned((): { uid: number; draw: number; friend: number }[] => [])

const PRIZES = [
  { id: 1, title: '头戴式降噪耳机', num: 1 },
  { id: 2, title: 'RM50 外卖红包', num: 3 },
  { id: 3, title: '奶茶兑换券', num: 5 },
]
/** People who take part in every draw; their ids are below every user's. */
const NEIGHBOURS = ['阿杰', '小雨', '大熊', '思敏', 'Aisyah', '阿豪', '慧琳', 'Kumar', '嘉欣', '文轩'].map(
  (nickname, place) => ({
    uid: 9001 + place,
    nickname,
    face: ['fox', 'cat-face', 'koala', 'owl', 'frog'][place % 5],
  }),
)

/**
 * Takes a neighbour first and a user second; an id that is neither yields empty texts instead of
 * an error. A neighbour's hue comes from the id, so it stays the same between calls: 9001 * 47 =
 * 423047, which leaves 47 after division by 360. Only avatars that begin with a slash get the
 * origin in front, since others may be full addresses already.
 */
function memberOf(platform: Platform, uid: number, origin: string) {
  const neighbour = NEIGHBOURS.find(row => row.uid === uid)
  const user = userById(platform, uid)
  const avatar = neighbour ? avatarPath(neighbour.face ?? 'fox', (uid * 47) % 360) : (user?.avatar ?? '')
  return {
    id: uid,
    uid,
    nickname: neighbour?.nickname ?? user?.nickname ?? '',
    avatar: avatar.startsWith('/') ? origin + avatar : avatar,
  }
}

/**
 * The opening instant itself counts as over, so there is no moment at which a draw both takes
 * entries and shows winners.
 */
const isOver = ({ clock }: Platform, { opensAt }: Draw) => opensAt <= clock.now()
/**
 * The ten neighbours come first and then the entrants in order of entry. Sorting is stable, so
 * this order also decides between two members with equal luck.
 */
const membersOf = (platform: Platform, draw: Draw) => [
  ...NEIGHBOURS.map(({ uid }) => uid),
  ...entries(platform).flatMap(entry => (entry.draw === draw.id ? entry.uid : [])),
]

/** Prizes by the luck of the draw, which is the same however often one asks. */
function winnersOf(platform: Platform, draw: Draw): { prize: number; uid: number }[] {
  // An empty list before the opening keeps results from leaking through any caller, as they all
  // ask here.
  if (!isOver(platform, draw)) return []
  // The draw's id is part of the hashed text, so the same person is placed differently from one
  // draw to the next.
  const luck = (uid: number) => hash(`${draw.id}-${uid}`)
  const order = membersOf(platform, draw).toSorted((a, b) => luck(a) - luck(b))
  // Each prize is repeated as often as it is given: numbers 1, 3 and 5 become [1, 2, 2, 2, 3, 3,
  // 3, 3, 3]. The first nine in the order of luck take these places one to one, so nobody wins
  // twice. With ten neighbours in every draw all nine prizes find a winner.
  const prizes = draw.prizes.flatMap(({ id, num }) => Array.from({ length: num }, () => id))
  return order.slice(0, prizes.length).map((uid, place) => ({ uid, prize: prizes[place] ?? 0 }))
}

function findDraw(platform: Platform, { input }: Pick<GuestCall, 'input'>) {
  const draw = draws(platform).find(({ id }) => id === input.number('id'))
  if (!draw) throw new Refusal('抽奖活动不存在')
  return draw
}

function calls({ get, post, open }: Api, platform: Platform) {
  const DRAW = 'api/user.draw.draw'

  open.get<typeof client.getDrawDetailApi>(`${DRAW}/detail`, call => {
    const { origin } = call
    const draw = findDraw(platform, call)
    const winners = winnersOf(platform, draw)
    return {
      data: {
        images: [
          origin + goodsPath('wrapped-gift', '开学好礼'),
          origin + goodsPath('headphone', '头戴式耳机'),
        ],
        prize: draw.prizes.map(prize => ({
          ...prize,
          win_record: winners.flatMap(({ prize: won, uid }) =>
            won === prize.id ? memberOf(platform, uid, origin) : [],
          ),
        })),
        opentime: platform.clock.text(draw.opensAt).slice(0, 16),
        sponsor_image: origin + logoPath('headphone', '声活数码'),
        sponsor_name: '声活数码',
        sponsor_description: '柏威年广场三楼，耳机随便试',
        sponsor_url_type: 1,
        sponsor_url: `${origin}/static/codes/60321419080.svg`,
        description: '<p>每人一次机会，开奖后三天内客服会联系中奖者。</p>',
        content: '<p>邀请好友一起来，中奖的可能更大。</p>',
        all_record: membersOf(platform, draw).map(uid => memberOf(platform, uid, origin)),
        draw_status: isOver(platform, draw) ? 2 : 1,
      },
    }
  })
  get<typeof client.getDrawTempApi>(`${DRAW}/getTemplateId`, ({ input }) => [`draw-${input.number('id')}`])
  get<typeof client.getDrawRecordApi>(`${DRAW}/getRecord`, ({ user, ...call }) => {
    const draw = findDraw(platform, call)
    // An empty object tells that the user never entered, while a prize_id of 0 means entered but
    // without a prize, which is also the answer until the draw opens.
    if (!entries(platform).some(entry => entry.uid === user.uid && entry.draw === draw.id)) return {}
    return { data: { prize_id: winnersOf(platform, draw).find(({ uid }) => uid === user.uid)?.prize ?? 0 } }
  })
  get<typeof client.getmyEnjoyRecordApi>(`${DRAW}/myEnjoyRecord`, ({ user, ...call }) => {
    const draw = findDraw(platform, call)
    // Name, picture and id are the friend's, but uid is overwritten with that of the user who
    // invited them.
    return invitations(platform)
      .filter(row => row.uid === user.uid && row.draw === draw.id)
      .map(({ friend }) => ({ ...memberOf(platform, friend, call.origin), uid: user.uid }))
  })
  get<typeof client.getAddEnjoyApi>(`${DRAW}/enjoy`, ({ user, ...call }) => {
    const draw = findDraw(platform, call)
    const uid = call.input.number('enjoy_uid')
    if (uid === user.uid) throw new Refusal('不能为自己助力')
    // A user can help one person per draw, whoever that was, so the inviter is not part of the
    // comparison. A repeated call or an unknown inviter adds nothing and raises no error.
    const isKnown = invitations(platform).some(row => row.draw === draw.id && row.friend === user.uid)
    if (!isKnown && userById(platform, uid))
      invitations(platform).push({ uid, draw: draw.id, friend: user.uid })
  })
  post<typeof client.postDrawSubmitApi>(`${DRAW}/draw`, ({ user, ...call }) => {
    const draw = findDraw(platform, call)
    if (isOver(platform, draw)) throw new Refusal('抽奖已结束')
    const mine = { uid: user.uid, draw: draw.id }
    // One entry per user and draw; a second one would put the same uid into the order of luck
    // twice.
    if (entries(platform).some(entry => entry.uid === mine.uid && entry.draw === mine.draw))
      throw new Refusal('您已经参与过了')
    entries(platform).push(mine)
    return mine
  })
}

function seed(platform: Platform) {
  const { uid } = TEST_USER.user
  const now = platform.clock.now()
  // Opening times are set relative to the start, two days ahead and three days back, so both
  // states can be seen at once. The test user's entry in draw 2 is pushed directly because the
  // submit call would refuse a draw that is over.
  draws(platform).push(
    { id: 1, opensAt: now + 2 * DAY, prizes: PRIZES },
    { id: 2, opensAt: now - 3 * DAY, prizes: PRIZES },
  )
  entries(platform).push({ uid, draw: 2 })
  invitations(platform).push({ uid, draw: 1, friend: 9002 }, { uid, draw: 1, friend: 9005 })
}

/** Draws that open by the clock: 1 runs, 2 is over. */
export const luckyDrawArea: Area = { calls, seed }

/*
 * Fills a platform with circle content: hand-written posts with their comments, one post for each
 * store, and the test user's messages and follows. seedCircle runs the steps in order, since the
 * messages refer to a post that must already be stored. Times are counted back from the platform's
 * clock, and numbers such as views are computed from ids, so they do not vary by chance between
 * runs.
 */
import { goodsPath } from '../../kit/pictures/paths'
import { PLACES } from '../../kit/places'
import type { Platform } from '../../kit/platform'
import { TEST_USER } from '../accounts/test-user'
import { stores } from '../stores/catalog'
import { review } from '../stores/data/reviewers'
import { commentLikes, comments } from './comments'
import { COMMENT, FOLLOW, LIKE, messages, VIEW } from './messages'
import { personAt } from './people'
import { follows, type Post, posts, viewers } from './posts'
import { scenePath } from './scenes'

const CLIP = { url: '/static/clips/kite.webm', cover: scenePath('kite', 'tall') }
const HOUR = 3_600_000
const ME = TEST_USER.user.uid

/**
 * by is a place in the cast, or the test user's uid; left out, it means the first person. Each
 * comment is a tuple of its writer's place, its text and then the replies to it.
 */
interface Written {
  hoursAgo: number
  by?: number
  cate: number
  text: string
  scenes?: string[]
  dishes?: string[]
  place?: string
  store?: number
  video?: boolean
  comments?: [by: number, text: string, ...replies: string[]][]
}

/**
 * The position in this list becomes the post's id, starting at 1, so an entry inserted in the
 * middle shifts the ids after it along with the views, likes and viewers derived from them.
 */
const WRITTEN: Written[] = [
  {
    hoursAgo: 0.6,
    by: 5,
    cate: 22,
    text: '风够大，风筝一下就上去了！孩子追了一下午。',
    video: true,
    place: '蒂蒂旺沙湖滨公园',
  },
  {
    hoursAgo: 0.2,
    cate: 1,
    text: '半山芭这家炭炒福建面排了二十分钟，一口下去全值了！猪油渣给得超大方，记得加辣椒。',
    dishes: ['spaghetti', 'shrimp', 'hot-pepper'],
    place: '半山芭巴刹',
    store: 15,
    comments: [
      [3, '请问几点去不用排队？', '下午三点左右人最少', '谢谢！周六就去'],
      [5, '他们家的滑蛋河也好吃'],
    ],
  },
  {
    hoursAgo: 1.5,
    by: 3,
    cate: 21,
    text: '今早六点出发，九点下山吃早餐。\n路线：Bukit Tabur 东线，全程约两小时，雨后很滑，务必穿抓地的鞋。\n山顶的云海撑到七点半，太阳一出来就散了。想去的朋友建议结伴，天黑前一定要下山；水至少带一升半，山上没有补给。下周日还会再去一次，新手可以走西线，想一起的在评论区留言，我来安排拼车。',
    scenes: ['sunrise-over-mountains', 'hiking-boot', 'backpack', 'mountain'],
    comments: [[6, '报名！第一次爬山可以吗？', '可以的，我们走西线']],
  },
  {
    hoursAgo: 3,
    by: 8,
    cate: 41,
    text: '捡回来的第三个月，终于肯让我摸肚子了。',
    scenes: ['cat'],
    comments: [
      [1, '太可爱了吧'],
      [7, '名字叫什么？', '叫椰浆，因为白白的'],
    ],
  },
  {
    hoursAgo: 5,
    by: 5,
    cate: 32,
    text: '双峰塔附近有没有靠谱的冷气清洗师傅？房东说要自己找，怕被宰。',
    place: '吉隆坡双峰塔',
  },
  {
    hoursAgo: 7,
    by: 1,
    cate: 52,
    text: '下班后四十分钟就能上桌的药材鸡汤，电饭锅版本，懒人也能喝汤。',
    dishes: ['pot-of-food', 'poultry-leg'],
    comments: [[9, '求药材清单', '当归两片、枸杞一把、红枣六颗']],
  },
  {
    hoursAgo: 9,
    by: 4,
    cate: 7,
    text: '从秋杰天桥拍双峰塔，蓝调时刻只有十分钟。',
    scenes: ['night-with-stars', 'cityscape'],
    place: '秋杰巴刹',
  },
  {
    hoursAgo: 20,
    by: 6,
    cate: 61,
    text: '九月转租：马大旁单间，带空调和书桌，走路八分钟到图书馆。水电网全包，女生优先。',
    scenes: ['house-with-garden', 'books', 'bicycle'],
    place: '马来亚大学',
  },
  {
    hoursAgo: 22,
    by: 7,
    cate: 81,
    text: '周三晚上八点蕉赖羽毛球，缺两个人，水平随意，开心就好。',
    scenes: ['badminton'],
    place: '蕉赖皇冠城 Leisure Mall',
  },
  {
    hoursAgo: 26,
    by: 2,
    cate: 13,
    text: '榴莲季还剩两周！D24 冰淇淋比果肉还香，怕味道的朋友也能接受。',
    dishes: ['ice-cream', 'shaved-ice'],
    store: 3,
  },
  {
    hoursAgo: 30,
    by: ME,
    cate: 9,
    text: '孟沙这家的彭亨豆手冲，尾韵有红糖和橙皮，配窗边的雨刚刚好。',
    dishes: ['hot-beverage'],
    store: 32,
    place: '孟沙村 Bangsar Village',
    comments: [[2, '最喜欢他们家的燕麦拿铁']],
  },
  {
    hoursAgo: 49,
    by: 0,
    cate: 23,
    text: '热浪岛三天两夜，浮潜看到两只海龟！',
    scenes: ['beach-with-umbrella', 'palm-tree', 'turtle'],
  },
  {
    hoursAgo: 75,
    by: 9,
    cate: 42,
    text: '找一起遛狗的邻居，我们每天傍晚在蒂蒂旺沙湖边。',
    scenes: ['dog', 'national-park'],
    place: '蒂蒂旺沙湖滨公园',
  },
  {
    hoursAgo: 400,
    by: 3,
    cate: 22,
    text: '带孩子去中央艺术坊画蜡染，一个人 RM15，成品可以带回家。',
    scenes: ['artist-palette', 'kite'],
    place: '中央艺术坊',
  },
]

function seedWritten(platform: Platform) {
  const now = platform.clock.now()
  // Runs on across all posts, and comments and replies share it, so no two of them get the same
  // id.
  let commentId = 0
  WRITTEN.forEach(({ by, hoursAgo, cate, text, scenes = [], dishes = [], store, ...written }, index) => {
    const id = index + 1
    // The youngest entry, at 0.2 hours, is 12 minutes old, so every written post is past its
    // minute of review from the start.
    const at = now - hoursAgo * HOUR
    // Numbers above 100 stand for the test user, smaller ones are places in the cast: 5 becomes
    // 2006.
    const uid = by === undefined ? personAt(0) : by > 100 ? ME : personAt(by)
    // The name must match one in PLACES exactly. Otherwise the post has no coordinates and goes
    // last when sorted by distance.
    const spot = PLACES.find(({ name }) => name === written.place)
    // The remainders spread the figures without chance: id 7 gets 40 + 959 % 900 = 99 views and 3
    // + 203 % 120 = 86 old likes.
    posts(platform).push({
      id,
      uid,
      cate,
      text,
      pictures: [...dishes.map(dish => goodsPath(dish, text)), ...scenes.map(name => scenePath(name))],
      video: written.video ? CLIP : undefined,
      place: written.place,
      lat: spot?.lat,
      lng: spot?.lng,
      store,
      at,
      views: 40 + ((id * 137) % 900),
      oldLikes: 3 + ((id * 29) % 120),
    })
    // Gives each post two to five viewers: id 1 takes three places, 1, 4 and 6, shifted by the id
    // to 2, 5 and 7.
    viewers(platform).set(
      id,
      [1, 4, 6, 2, 8].slice(0, 2 + (id % 4)).map(place => personAt(place + id)),
    )
    for (const [writer, comment, ...replies] of written.comments ?? []) {
      commentId += 1
      // Keeps the id of the top comment, because commentId moves on with each reply while all
      // replies must point to the same comment.
      const under = commentId
      // Comments come 6 minutes after the post and replies from 8 minutes on. With two replies the
      // last comes at 9 minutes, still in the past for the 12-minute-old post; longer threads
      // there would need an older post.
      comments(platform).push({
        id: under,
        uid: personAt(writer),
        post: id,
        text: comment,
        at: at + 6 * 60_000,
      })
      // Each top comment starts with one like, from the person after its writer.
      commentLikes(platform).push({ uid: personAt(writer + 1), target: under })
      replies.forEach((reply, place) => {
        commentId += 1
        // Replies alternate: the post's author answers the commenter first, then the commenter
        // answers back. The pair holds the sender and then the receiver.
        const sides: [number, number] = place % 2 ? [personAt(writer), uid] : [uid, personAt(writer)]
        comments(platform).push({
          id: commentId,
          uid: sides[0],
          to: sides[1],
          under,
          post: id,
          text: reply,
          at: at + (8 + place) * 60_000,
        })
      })
    }
  })
}

/**
 * Leaves the low ids to the written posts; store 15 gets post 1015.
 */
const FIRST_STORE_POST = 1000

/** Every store has somebody who wrote about it. */
function storePost(store: ReturnType<typeof stores>[number], now: number): Post {
  // When the review has no text, a sentence is made from the store's title and its first good, or
  // a general word if it sells none.
  const { text, withPictures } = review(store.id * 2, 1)
  const goods = store.goods.slice(0, withPictures ? 3 : 1)
  return {
    id: FIRST_STORE_POST + store.id,
    uid: personAt(store.id),
    cate: 1,
    text: text || `${store.title}的${goods[0]?.title ?? '招牌'}，值得专程来一趟。`,
    pictures: goods.map(({ picture }) => picture),
    store: store.id,
    lat: store.lat,
    lng: store.lng,
    at: now - (100 + store.id * 7) * HOUR,
    views: 5 + (store.sold % 60),
    oldLikes: store.sold % 9,
  }
}

/**
 * own is the post that messages refer to unless another is given.
 */
function seedMessages(platform: Platform, own: number) {
  const now = platform.clock.now()
  // Ids count up from the length of the list, which fits only while nothing is removed from it.
  // Whatever is older than 20 hours starts as read.
  const message = (kind: 1 | 2 | 3 | 4, by: number, note: string, hoursAgo: number, post = own) => {
    const rows = messages(platform)
    rows.push({
      id: rows.length + 1,
      uid: ME,
      by: personAt(by),
      kind,
      note,
      post,
      at: now - hoursAgo * HOUR,
      isRead: hoursAgo > 20,
    })
  }
  message(COMMENT, 2, '评论了你的动态：最喜欢他们家的燕麦拿铁', 2)
  // 999 lies between the written posts and those of the stores, so this message shows what a
  // notice about a deleted post looks like.
  message(COMMENT, 5, '评论了你的动态：这条我截图了', 28, 999)
  // The ages run 1, 6, 11, 16, 21 and so on, so four likes start unread and eight read. Places 10
  // and 11 wrap around to the first two people.
  for (let by = 0; by < 12; by += 1) message(LIKE, by, '赞了你的动态', 1 + by * 5)
  // Follows pass 0, as otherwise the default would tie them to the user's own post.
  message(FOLLOW, 3, '关注了你', 6, 0)
  message(FOLLOW, 8, '关注了你', 50, 0)
  for (let by = 0; by < 4; by += 1) message(VIEW, by + 4, '浏览了你的动态', 3 + by)
  // Matches the two follow messages above: persons 3 and 8 follow the test user, who follows only
  // person 3 back.
  follows(platform).push(
    { uid: ME, target: personAt(3) },
    { uid: personAt(3), target: ME },
    { uid: personAt(8), target: ME },
  )
}

export function seedCircle(platform: Platform) {
  seedWritten(platform)
  posts(platform).push(...stores(platform).map(store => storePost(store, platform.clock.now())))
  seedMessages(platform, posts(platform).find(({ uid }) => uid === ME)?.id ?? 0)
}

/*
 * Serves the circles: posts, comments, people, and the waterfalls of posts about stores, plus a
 * few pictures and a clip. Handlers registered through open may run for a guest and must allow for
 * a missing user; those through get and post work with a signed-in one. Posts, comments and marks
 * live in lists kept per platform, and handlers change these directly. An action that concerns
 * someone else also leaves that person a message through notify. Checks throw a Refusal before
 * anything is changed.
 */
import { readFile } from 'node:fs/promises'
import type * as client from '@/api/circle'
import type { StorePost } from '@/api/home'
import { type Api, type GuestCall, Refusal, type UserCall } from '../../kit/api'
import type { Area } from '../../kit/area'
import type { Input } from '../../kit/input'
import { type BannerText, banner, gridIcon } from '../../kit/pictures/art'
import { distanceBetween } from '../../kit/places'
import { type Platform, part, remove } from '../../kit/platform'
import { settings } from '../dev/settings'
import { headers } from '../pictures'
import { storeById } from '../stores/catalog'
import { circleIndex, isWithin, regions } from './circles'
import { commentLikes, comments, thread } from './comments'
import { COMMENT, FOLLOW, LIKE, notify, readMessages, unreadCount, VIEW } from './messages'
import { findPerson, memberOf } from './people'
import {
  atOrigin,
  countMarks,
  follows,
  hasMark,
  hiddenAuthors,
  hiddenPosts,
  inOrder,
  likesOf,
  type Post,
  postLikes,
  postRecord,
  posts,
  setMark,
  viewers,
  visiblePosts,
} from './posts'
import { scene } from './scenes'
import { seedCircle } from './seed'

const TOP_POSTS: BannerText = {
  title: '今日上头',
  note: '大家都在看的十条动态',
  hue: 28,
  icons: ['crown', 'fire', 'speech-balloon'],
}
/**
 * Resolved against this module, so the clip is found whatever the working directory is.
 */
const CLIP = new URL('./kite.webm', import.meta.url)
const LAST_VIEWERS = 8
const MEMBERS = 1286
const complaints = part((): { uid: number; post: number; type: string; content: string }[] => [])

/**
 * Accepts the texts 'true' and '1'; anything else, a missing field included, counts as off.
 */
const isOn = (input: Input, name: string) => ['true', '1'].includes(input.text(name))

/**
 * The common entry to every action on one post, so a deleted post gives the same refusal
 * everywhere.
 */
function findPost(platform: Platform, id: number): Post {
  const post = posts(platform).find(other => other.id === id)
  if (!post) throw new Refusal('内容已被删除，无法查看')
  return post
}

function postCalls({ open, post }: Api, platform: Platform) {
  // Narrows the visible posts by circle, author and keyword, then sorts, then pages. Records are
  // built last, for the rows of the page only.
  open.get<typeof client.getListData>('api/user.blog.BlogTie/list', call => {
    const { input, user } = call
    const isOwn = isOn(input, 'self')
    const order = input.text('search_condition')
    // Both the own list and the list of followed people mean nothing without a user, so a guest is
    // refused instead of getting everyone's posts.
    if (!user && (isOwn || order === 'my_follow')) throw new Refusal('请求参数缺token')
    // A missing touid reads as 0, which switches the author filter off.
    const author = isOwn ? user?.uid : input.number('touid')
    const keywords = input.text('keywords')
    // Starts from what this user may see, so hidden posts can't return through a search.
    const found = visiblePosts(platform, user)
      .filter(({ cate, uid }) => isWithin(cate, input.number('cate_id')) && (!author || uid === author))
      .filter(({ text, uid }) => `${text}${findPerson(platform, uid)?.nickname}`.includes(keywords))
    return {
      list: input.page(inOrder(platform, found, order, call)).map(row => postRecord(platform, row, call)),
    }
  })
  open.get<typeof client.getMarketDetailApi>('api/user.blog.BlogTie/detail', call => {
    const { input, user, origin } = call
    const found = findPost(platform, input.number('id'))
    found.views += 1
    // Authors opening their own post raise the view count but neither join the viewers nor get a
    // message.
    if (user && user.uid !== found.uid) {
      const known = viewers(platform).get(found.id) ?? []
      // Tells the author only if the visitor isn't among the remembered viewers. Someone pushed
      // out by eight later visitors is announced again on return.
      if (!known.includes(user.uid))
        notify(platform, { uid: found.uid, by: user.uid, kind: VIEW, note: '浏览了你的动态', post: found.id })
      // Moves a returning visitor to the front without a double entry: with 5, 3 known, a visit by
      // 3 gives 3, 5.
      const others = known.filter(uid => uid !== user.uid)
      viewers(platform).set(found.id, [user.uid, ...others].slice(0, LAST_VIEWERS))
    }
    return {
      data: postRecord(platform, found, call),
      memberInfo: user ? memberOf(platform, user.uid, origin) : {},
    }
  })
  open.get<typeof client.getBlogCreatStatusApi>('api/user.blog.BlogTie/getOpen', () => ({
    data: settings(platform).circleClosed ? 0 : 1,
  }))

  // Needs text even if pictures or a video come with it.
  post('api/user.blog.BlogTie/publish', ({ input, user }) => {
    const text = input.text('content').trim()
    if (!text) throw new Refusal('请输入内容')
    const { imgs } = input.fields
    // Becomes false or empty text unless the file type is 1 and an address is given; either way
    // the post is stored without a video.
    const video = input.number('file_type') === 1 && input.text('video_url')
    // Zero for a coordinate or the store counts as not given and is kept as undefined, which is
    // how the waterfalls recognise posts without a store.
    posts(platform).push({
      id: platform.nextId(),
      uid: user.uid,
      cate: input.number('cate_id'),
      text,
      pictures: Array.isArray(imgs) ? imgs.map(String) : [],
      video: video ? { url: video, cover: input.text('video_cover') } : undefined,
      place: input.text('address'),
      lat: input.number('lat') || undefined,
      lng: input.number('lng') || undefined,
      store: input.number('store_id') || undefined,
      at: platform.clock.now(),
      views: 0,
      oldLikes: 0,
    })
  })
  post('api/user.blog.BlogTie/tieDelete', ({ input, user }) => {
    const { id, uid } = findPost(platform, input.number('id'))
    if (uid !== user.uid) throw new Refusal('只能删除自己的动态')
    remove(posts(platform), other => other.id === id)
    // The comments go along with the post, since deleting a comment looks up its post and would be
    // refused once that is gone.
    remove(comments(platform), comment => comment.post === id)
  })
  // Sets the state the app asks for instead of flipping it, so a repeated request does not undo a
  // like. Taking a like back sends no message.
  post('api/user.blog.BlogTie/tolike', ({ input, user }) => {
    const { id, uid } = findPost(platform, input.number('id'))
    const likes = isOn(input, 'islike')
    setMark(postLikes(platform), user, id, likes)
    if (likes) notify(platform, { uid, by: user.uid, kind: LIKE, note: '赞了你的动态', post: id })
  })

  post('api/user.blog.blog_tie_complaint/complaint', ({ input, user }) => {
    const { id } = findPost(platform, input.number('tid'))
    const [type, content] = [input.text('type'), input.text('content')]
    if (!type || !content) throw new Refusal('请选择投诉类型并填写投诉详情')
    complaints(platform).push({ uid: user.uid, post: id, type, content })
    platform.log(`[circle] 动态 ${id} 被投诉：${type}，${content}`)
  })
  post('api/user.blog.blog_tie_complaint/shield', ({ input, user }) => {
    const { id, uid } = findPost(platform, input.number('tid'))
    if (uid === user.uid) throw new Refusal('不能屏蔽自己')
    // Type 2 marks the author of the post; every other value marks just this post.
    if (input.number('shield_type') === 2) setMark(hiddenAuthors(platform), user, uid, true)
    else setMark(hiddenPosts(platform), user, id, true)
  })
}

function commentCalls({ open, post }: Api, platform: Platform) {
  // Uses the field id, which the deleting and the liking of comments have in common.
  function findComment({ input }: UserCall) {
    const comment = comments(platform).find(({ id }) => id === input.number('id'))
    if (!comment) throw new Refusal('评论已被删除')
    return comment
  }

  open.get<typeof client.getBlogCommentApi>('api/user.blog.BlogComment/commentlist', call => ({
    list: thread(platform, call.input.number('tid'), call),
  }))
  post('api/user.blog.BlogComment/tocomment', ({ input, user }) => {
    const { id, uid } = findPost(platform, input.number('tid'))
    const text = input.text('comment').trim()
    if (!text) throw new Refusal('请输入评论')
    const answered = comments(platform).find(comment => comment.id === input.number('hf_id'))
    // An hf_id of 0 or none means a comment on the post itself, so a refusal comes only when an id
    // was given and nobody is found behind it.
    if (input.number('hf_id') && !answered) throw new Refusal('评论已被删除')
    // A reply to a reply is filed under the same top comment. If 41 stands under 40, an answer to
    // 41 gets under 40, while to names the author of 41. Without this the thread would not show
    // it, as it looks for replies under top comments only.
    const comment = {
      id: platform.nextId(),
      uid: user.uid,
      post: id,
      text,
      at: platform.clock.now(),
      under: answered && (answered.under ?? answered.id),
      to: answered?.uid,
    }
    comments(platform).push(comment)
    const note = answered ? `回复了你：${text}` : `评论了你的动态：${text}`
    // The message goes to the person answered, or to the author of the post if the comment answers
    // nobody.
    notify(platform, { uid: answered?.uid ?? uid, by: user.uid, kind: COMMENT, note, post: id })
    return { id: comment.id }
  })
  post('api/user.blog.BlogComment/commentDel', call => {
    const { id, uid, post } = findComment(call)
    // Two people may delete: who wrote the comment and who wrote the post.
    if (![uid, findPost(platform, post).uid].includes(call.user.uid)) throw new Refusal('只能删除自己的评论')
    // Takes the replies along with a top comment. Nothing is filed under a reply, so deleting one
    // removes it alone.
    remove(comments(platform), comment => comment.id === id || comment.under === id)
  })
  post('api/user.blog.blog_comment/tolikecomment', call => {
    const { id } = findComment(call)
    // Unlike the like on a post, this flips the present state, as the call carries no wish.
    setMark(commentLikes(platform), call.user, id, !hasMark(commentLikes(platform), call.user, id))
  })
}

function peopleCalls({ open, get, post }: Api, platform: Platform) {
  open.get<typeof client.getBlogInfoApi>(
    'api/user.blog.BlogBloger/bloger_detail',
    ({ input, user, origin }) => {
      // Without a touid the page is about the signed-in user; a guest has to name someone.
      const uid = input.number('touid') || user?.uid
      if (!uid) throw new Refusal('请求参数缺token')
      if (!findPerson(platform, uid)) throw new Refusal('用户不存在')
      // Likes are added up over the posts of this person, whoever is looking.
      const written = posts(platform).filter(other => other.uid === uid)
      return {
        data: {
          uid,
          ...memberOf(platform, uid, origin),
          like_num: written.reduce((sum, row) => sum + likesOf(platform, row), 0),
          fensi_num: countMarks(follows(platform), uid),
          follow_num: follows(platform).filter(mark => mark.uid === uid).length,
          news_num: unreadCount(platform, uid).total ?? 0,
          news_last_avatar: '',
          isfollow: hasMark(follows(platform), user, uid),
        },
      }
    },
  )
  post('api/user.blog.BlogBloger/tofollow', ({ input, user }) => {
    const uid = input.number('touid')
    if (!findPerson(platform, uid)) throw new Refusal('用户不存在')
    if (uid === user.uid) throw new Refusal('不能关注自己')
    // Follows or unfollows as asked; only a new follow is announced, with post 0 because no post
    // is involved.
    const joins = isOn(input, 'isfollow')
    setMark(follows(platform), user, uid, joins)
    if (joins) notify(platform, { uid, by: user.uid, kind: FOLLOW, note: '关注了你', post: 0 })
  })
  get<typeof client.getBlogMsgApi>('api/user.blog.BlogMessage/Message', call => readMessages(platform, call))
  get<typeof client.getNoReadNum>('api/user.blog.BlogMessage/getNoReadNum', ({ user }) =>
    unreadCount(platform, user.uid),
  )
}

/** The posts about stores, as the waterfalls of the home and the store pages show them. */
function waterfallCalls({ open }: Api, platform: Platform) {
  // Pairs each visible post with the distance from the caller to its store. Posts without a store,
  // with an unwanted one, or with one the catalogue doesn't find drop out, so the records can rely
  // on a distance.
  const storePosts = (call: GuestCall, isWanted: (store: number) => boolean) =>
    visiblePosts(platform, call.user).flatMap(row => {
      const store = row.store && isWanted(row.store) ? storeById(platform, row.store) : undefined
      return store ? [{ row, distance: distanceBetween(store, call.position) }] : []
    })
  const record = (
    { origin }: GuestCall,
    { row, distance }: ReturnType<typeof storePosts>[number],
  ): StorePost => ({
    id: row.id,
    details: row.text,
    imgs: row.pictures.map(atOrigin(origin)),
    distance,
    member: memberOf(platform, row.uid, origin),
  })
  // Sorted by distance before paging, so the nearest posts are spread over the pages in order.
  open.get('api/user.home.Home/tieStoreList', call => ({
    list: call.input
      .page(
        storePosts(call, () => true).toSorted((a, b) => a.distance - b.distance),
        15,
      )
      .map(found => record(call, found)),
  }))
  // Left unsorted, as all posts here belong to one store and share its distance.
  open.post('api/user.blog.blogTie/getStoreTieList', call => ({
    list: call.input
      .page(
        storePosts(call, id => id === call.input.number('store_id')),
        15,
      )
      .map(found => record(call, found)),
  }))
}

/** What people write to each other, by circle. */
export const circleArea: Area = {
  calls(api, platform) {
    const { open } = api
    open.get<typeof client.getCircleData>(
      'api/user.blog.circle/index',
      ({ input, position, origin, user }) => {
        // A place chosen in the app takes precedence over the position of the call, each
        // coordinate for itself.
        const [lat, lng] = [input.number('lat', position.lat), input.number('lng', position.lng)]
        // Fetched once and counted for every circle, so the numbers leave out what this user
        // doesn't see in the list either.
        const visible = visiblePosts(platform, user)
        const countPosts = (id: number) => visible.filter(({ cate }) => isWithin(cate, id)).length
        return { data: circleIndex({ lat, lng }, origin, countPosts, MEMBERS) }
      },
    )
    open.get<typeof client.handoffAddress>(
      'api/user.blog.circle/getNavCircleLists',
      ({ input, position, origin }) => regions(position, input.text('keyword'), origin),
    )
    postCalls(api, platform)
    commentCalls(api, platform)
    peopleCalls(api, platform)
    waterfallCalls(api, platform)
  },
  seed: seedCircle,
  // Answers these paths outside the API calls; scenes, icon and banner are drawn on request, and
  // the clip is read from disk each time.
  web(app) {
    app.get('/static/scenes/:shape/:file', context => {
      const { shape, file } = context.req.param()
      // The file name without its ending goes to scene together with the shape, so both parts of
      // the path shape the picture.
      return context.body(scene(file.replace(/\.svg$/, ''), shape), 200, headers)
    })
    app.get('/static/clips/kite.webm', async context =>
      context.body(await readFile(CLIP), 200, { 'Content-Type': 'video/webm' }),
    )
    app.get('/static/xcx/circle/:file', context => {
      const isCrown = context.req.param('file') === 'crown.png'
      // Any name other than crown.png gets the banner.
      return context.body(isCrown ? gridIcon('crown', 44) : banner(TOP_POSTS, 750, 360), 200, headers)
    })
  },
}

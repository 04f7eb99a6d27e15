import { computed, reactive, ref, shallowRef } from 'vue'
import {
  type CircleComment,
  type CommentReply,
  commentDel,
  getBlogCommentApi,
  postBlogCommentApi,
  postCommentlikelApi,
} from '@/api/circle'
import type { Id } from '@/api/wire'
import { useGuardedAction } from '@/base/useGuardedAction'
import { useLoadOnShow } from '@/base/useLoadOnShow'
import { useLoad } from '@/base/usePageData'
import { showToast } from '@/utils/toast'

export type ThreadEntry = CircleComment | CommentReply

export const writerOf = (entry: ThreadEntry) =>
  'member_name' in entry ? entry.member_name : entry.member.nickname

/** What people say to a post and to each other below it. */
export function useThread(tid: Id) {
  const comments = useLoad(async () => (await getBlogCommentApi({ tid })).list, '[circle-detail]获取评论失败')
  useLoadOnShow(comments.load, { isSettled: () => comments.data.value !== undefined })

  const comment = ref('')
  const { run: send, pending: isSending } = useGuardedAction(
    async () => {
      const text = comment.value
      if (!text.trim()) {
        showToast({ title: '请输入评论！' })
        return false
      }
      await postBlogCommentApi({ tid, comment: text })
      showToast({ title: '发表成功' })
      // The next one may be in it already.
      if (comment.value === text) comment.value = ''
      await comments.load()
      return true
    },
    { log: '[circle-detail]发表评论失败', dialog: true },
  )

  /** Who is being answered */
  const answered = shallowRef<ThreadEntry>()
  const isAnswering = ref(false)
  /** What is written to each of them, until it is sent */
  const drafts = reactive(new Map<Id, string>())
  const answer = computed({
    get: () => drafts.get(answered.value?.id ?? 0) ?? '',
    set: text => drafts.set(answered.value?.id ?? 0, text),
  })
  function startAnswer(entry: ThreadEntry) {
    answered.value = entry
    isAnswering.value = true
  }
  const { run: sendAnswer } = useGuardedAction(
    async () => {
      const id = answered.value?.id
      const text = answer.value
      if (!id || !text.trim()) return
      await postBlogCommentApi({ tid: Number(tid), bid: id, hf_id: id, comment: text })
      if (drafts.get(id) === text) drafts.delete(id)
      if (answered.value?.id === id) isAnswering.value = false
      await comments.load()
    },
    { log: '[circle-detail]回复失败', dialog: true },
  )

  const { run: like } = useGuardedAction(
    async ({ id, islike }: ThreadEntry) => {
      await postCommentlikelApi({ id })
      showToast({ title: islike ? '取消点赞' : '点赞成功' })
      await comments.load()
    },
    { log: '[circle-detail]评论点赞失败' },
  )
  const { run: remove } = useGuardedAction(
    async ({ id }: ThreadEntry) => {
      await commentDel({ id })
      showToast({ title: '评论已删除' })
      await comments.load()
    },
    { log: '[circle-detail]删除评论失败' },
  )

  return {
    comments,
    comment,
    send,
    isSending,
    answered,
    isAnswering,
    answer,
    startAnswer,
    sendAnswer,
    like,
    remove,
  }
}

export type Thread = ReturnType<typeof useThread>

/*
 * Loads the comments below a post, and sends, likes and deletes them, with a reload after each
 * success. Comments and answers both go through useSending, which counts the user's own entries
 * with the same words before the first try. If the answer is lost, a higher count later proves
 * that the text arrived. Answers are drafted per entry, with id 0 for the post itself.
 */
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
import { useSingleSubmit } from '@/base/useSingleSubmit'
import { showToast } from '@/utils/toast'

export type ThreadEntry = CircleComment | CommentReply

/**
 * The two kinds of entry keep the name in different places; the field itself tells which kind this
 * is.
 */
export const writerOf = (entry: ThreadEntry) =>
  'member_name' in entry ? entry.member_name : entry.member.nickname

/** What people say to a post and to each other below it. */
export function useThread(tid: Id) {
  const comments = useLoad(async () => (await getBlogCommentApi({ tid })).list, '[circle-detail]获取评论失败')
  // An empty list is settled as well; undefined means that no load has succeeded yet.
  useLoadOnShow(comments.load, { isSettled: () => comments.data.value !== undefined })

  /** Sends what is written right now, unless it stands `among` the entries already. */
  const useSending = (
    to: () => string,
    text: () => string,
    among: () => ThreadEntry[],
    forget: (text: string) => void,
  ) => {
    const count = () => among().filter(({ is_mine, details }) => is_mine && details === text().trim()).length
    /** How often it stood there before it was sent without an answer */
    const earlier = new Map<string, number>()
    const submit = useSingleSubmit({
      what: () => `${to()}:${text()}`,
      maybe: '评论可能已经发布',
      again: '再次提交将重复发布',
      reload: comments.load,
      async isDone() {
        const written = text()
        // If the words stood there once before the first try, only a count of 2 proves that they
        // arrived. A text that was never tried has no mark, and no count exceeds infinity, so it
        // is not done.
        if (count() <= (earlier.get(written) ?? Number.POSITIVE_INFINITY)) return false
        showToast({ title: '评论已经发布' })
        forget(written)
        earlier.delete(written)
        return true
      },
    })
    return async (call: ReturnType<typeof postBlogCommentApi>) => {
      const written = text()
      // Only the first try sets the mark. Counting again after a lost answer could include the
      // comment that did arrive, and it would then never be recognised.
      if (!earlier.has(written)) earlier.set(written, count())
      const sent = await submit(call)
      if (sent) earlier.delete(written)
      return sent
    }
  }

  const comment = ref('')
  // The next one may be in it already.
  const forgetComment = (text: string) => {
    if (comment.value === text) comment.value = ''
  }
  const submitComment = useSending(
    () => `comment:${tid}`,
    () => comment.value,
    () => comments.data.value ?? [],
    forgetComment,
  )
  const { run: send, pending: isSending } = useGuardedAction(
    async () => {
      const text = comment.value
      if (!text.trim()) {
        showToast({ title: '请输入评论！' })
        return false
      }
      const sent = await submitComment(postBlogCommentApi({ tid: Number(tid), comment: text }))
      if (!sent) return false
      // The request went through but brought nothing to show, so the text stays in the field for
      // another try.
      if (!sent.answer) {
        showToast({ title: '发表失败，请重试' })
        return false
      }
      showToast({ title: '发表成功' })
      forgetComment(text)
      await comments.load()
      return true
    },
    { log: '[circle-detail]发表评论失败', dialog: true },
  )

  /** Who is being answered; nobody is the post itself. */
  const answered = shallowRef<ThreadEntry>()
  const answeredId = computed(() => answered.value?.id ?? 0)
  const isAnswering = ref(false)
  /** What is written to each of them, until it is sent */
  const drafts = reactive(new Map<Id, string>())
  // Reads and writes the draft of whoever is being answered; turning to another entry changes the
  // text and loses neither.
  const answer = computed({
    get: () => drafts.get(answeredId.value) ?? '',
    set: text => drafts.set(answeredId.value, text),
  })
  function startAnswer(entry?: ThreadEntry) {
    answered.value = entry
    isAnswering.value = true
  }
  // sendAnswer passes the id it started with, because the user may have turned to another entry
  // since: that one's field then stays open. A draft that was changed in the meantime is kept.
  function forgetAnswer(text: string, id = answeredId.value) {
    if (drafts.get(id) === text) drafts.delete(id)
    if (answeredId.value === id) isAnswering.value = false
  }
  // A word to the post has the same key as one from the comment field, so the same words from
  // either place count as one sending.
  const submitAnswer = useSending(
    () => (answered.value ? `answer:${answered.value.id}` : `comment:${tid}`),
    () => answer.value,
    () => {
      const all = comments.data.value ?? []
      if (!answered.value) return all
      // Finds the comment that is answered or holds the answered reply, then takes its replies to
      // that writer. If comment 7 has the replies 8 and 9, an answer to 9 is looked for among the
      // children of 7.
      return all
        .filter(({ id, children }) => [id, ...children.map(reply => reply.id)].includes(answeredId.value))
        .flatMap(({ children }) => children.filter(({ touid }) => touid === answered.value?.uid))
    },
    forgetAnswer,
  )
  const { run: sendAnswer } = useGuardedAction(
    async () => {
      // Id and text are held here, since both may change while the request runs.
      const id = answeredId.value
      const text = answer.value
      if (!text.trim()) return
      const reply = postBlogCommentApi({ tid: Number(tid), bid: id, hf_id: id, comment: text })
      if (!(await submitAnswer(reply))) return
      forgetAnswer(text, id)
      await comments.load()
    },
    { log: '[circle-detail]回复失败', dialog: true },
  )

  const { run: like } = useGuardedAction(
    async ({ id, islike }: ThreadEntry) => {
      await postCommentlikelApi({ id })
      // islike is the state before the tap, so true means that the like was just taken back.
      showToast({ title: islike ? '取消点赞' : '点赞成功' })
      await comments.load()
    },
    { log: '[circle-detail]评论点赞失败', reload: comments.load },
  )
  const { run: remove } = useGuardedAction(
    async ({ id }: ThreadEntry) => {
      await commentDel({ id })
      showToast({ title: '评论已删除' })
      await comments.load()
    },
    { log: '[circle-detail]删除评论失败', reload: comments.load },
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

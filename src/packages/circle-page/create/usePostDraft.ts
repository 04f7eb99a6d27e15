/*
 * Keeps a draft while it is written and publishes it once. publish looks for obstacles and sends
 * the post; finish then marks it as sent, leaves a note in storage and closes the page. The same
 * finish runs when the user's own posts show that an earlier try did arrive.
 */
import { computed, reactive, toRefs } from 'vue'
import { getListData, postNewBlogApi } from '@/api/circle'
import type { Id } from '@/api/wire'
import { useGuardedAction } from '@/base/useGuardedAction'
import { useKeptEntries } from '@/base/useKeptEntries'
import { useOwnPage } from '@/base/useOwnPage'
import { useSingleSubmit } from '@/base/useSingleSubmit'
import { OWN_POSTS } from '@/common/circle/links'
import { keptPictures } from '@/components/image-upload-drag/picked-files'
import { onBackPress, onShow } from '@/platform/page-hooks'
import { isId, isText, recordOf } from '@/platform/shape'
import { getStorageSync, removeStorageSync, setStorageSync } from '@/platform/storage'
import { showToast } from '@/utils/toast'
import { type Draft, obstacleOf, toPost } from './draft'

const isStore = recordOf<NonNullable<Draft['store']>>({ id: isId, title: isText })

/** What the user writes for a circle, until it is sent; the page closes after that. */
export function usePostDraft(circle: Id) {
  const own = useOwnPage()
  const draft = reactive<Draft>({ text: '', pictures: [], video: null })
  const { text, pictures, place, topic } = toRefs(draft)
  // These refs are tied to the draft, so a value set through them is set there too. Store and
  // video are not among the kept entries.
  useKeptEntries(reactive({ text, pictures: keptPictures(pictures), place, topic }))

  // The list of stores leaves the chosen one here.
  onShow(() => {
    const store = getStorageSync('updataStoreCircle', isStore)
    if (!store) return
    draft.store = store
    // Taken only once, or every later show of the page would set this store again.
    removeStorageSync('updataStoreCircle')
  })

  let isSent = false
  const hasContent = computed(() => Boolean(draft.text.trim() || draft.pictures.length || draft.video))
  onBackPress(
    () =>
      isSent ||
      !hasContent.value ||
      own.ask({ title: '提示', content: '动态还没有发布，确定离开吗？', showCancel: true }),
  )

  async function finish(title: string) {
    // The text still stands in the draft; without this mark the back press would ask about a post
    // that is already out.
    isSent = true
    setStorageSync('updataCircle', true)
    await showToast({ title })
    own.close()
  }

  /** The server's clock may be a little behind. */
  const openedAt = Date.now() - 60_000
  const submit = useSingleSubmit({
    // Circle and text make the post; the same words with other pictures count as the same one.
    what: () => `post:${circle}:${draft.text}`,
    maybe: '动态可能已经发布',
    again: '再次提交将重复发布',
    records: OWN_POSTS,
    // The server's time is in seconds, hence the factor 1000. The text is compared trimmed,
    // although toPost sends it as typed.
    async isDone() {
      const { list } = await getListData({ cate_id: 0, page: 1, limit: 5, self: 1 })
      // The same words may have been said on another day.
      const isPublished = list.some(
        ({ details, time }) => details === draft.text.trim() && time * 1000 >= openedAt,
      )
      if (isPublished) await finish('动态已经发布')
      return isPublished
    },
  })
  const { run, pending } = useGuardedAction(
    async () => {
      const obstacle = obstacleOf(draft)
      if (obstacle) {
        showToast({ title: obstacle })
        return
      }
      if (await submit(postNewBlogApi(toPost(draft, circle)))) await finish('发布成功，等待审核')
    },
    { log: '[circle]发布动态失败' },
  )

  // A tap while the post is on its way gets a message, not a second run.
  const publish = () => (pending.value ? showToast({ title: '请稍后再试' }) : run())

  return { draft, publish }
}

import { computed, reactive, toRefs } from 'vue'
import { postNewBlogApi } from '@/api/circle'
import type { Id } from '@/api/wire'
import { useGuardedAction } from '@/base/useGuardedAction'
import { useKeptEntries } from '@/base/useKeptEntries'
import { useOwnPage } from '@/base/useOwnPage'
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
  useKeptEntries(reactive({ text, pictures: keptPictures(pictures), place, topic }))

  // The list of stores leaves the chosen one here.
  onShow(() => {
    const store = getStorageSync('updataStoreCircle', isStore)
    if (!store) return
    draft.store = store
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

  const { run: publish, pending } = useGuardedAction(
    async () => {
      const obstacle = obstacleOf(draft)
      if (obstacle) {
        showToast({ title: obstacle })
        return
      }
      await postNewBlogApi(toPost(draft, circle))
      isSent = true
      setStorageSync('updataCircle', true)
      await showToast({ title: '发布成功，等待审核' })
      own.close()
    },
    { log: '[circle]发布动态失败' },
  )

  return { draft, publish, pending }
}

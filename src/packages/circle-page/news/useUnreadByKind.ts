import { ref } from 'vue'
import { getNoReadNum, type MessageKind } from '@/api/circle'

/** Unread messages by kind; nobody counts views. The messages don't wait for it. */
export function useUnreadByKind() {
  const unread = ref<Partial<Record<MessageKind, number>>>({})
  let newest = 0

  async function loadUnread() {
    const run = ++newest
    try {
      const { like_num, comment_num, follow_num } = await getNoReadNum()
      if (run === newest) unread.value = { 1: like_num, 2: comment_num, 3: follow_num }
    } catch (error) {
      console.warn('[circle]获取未读消息数失败', error)
    }
  }

  return { unread, loadUnread }
}

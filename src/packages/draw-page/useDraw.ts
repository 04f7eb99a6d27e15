import { computed, ref } from 'vue'
import {
  getAddEnjoyApi,
  getDrawDetailApi,
  getDrawRecordApi,
  getDrawTempApi,
  getmyEnjoyRecordApi,
  postDrawSubmitApi,
} from '@/api/draw'
import { aside } from '@/base/aside'
import { useGuardedAction } from '@/base/useGuardedAction'
import { usePageData } from '@/base/usePageData'
import { useSingleSubmit } from '@/base/useSingleSubmit'
import { subscribeTemplates } from '@/platform/message-subscription'
import { usePage } from '@/platform/page-hooks'
import { closePage } from '@/platform/pages'
import { showToast } from '@/utils/toast'
import { getUserInfoFromCache } from '@/utils/user-cache'

/** One draw as the user stands in it: may join, has joined, has won or not. */
export function useDraw() {
  const here = usePage()
  const { id = '', uid: sharer } = here.query
  if (!id) {
    showToast({ title: '缺少ID参数', icon: 'error' })
    setTimeout(() => closePage(here), 1000)
  }

  const tipsText = ref('')
  const showTips = ref(false)
  function tell(text: string) {
    tipsText.value = text
    showTips.value = true
  }

  const page = usePageData(
    async () => {
      if (!id) throw new Error('缺少ID参数')
      if (sharer) await aside(getAddEnjoyApi({ id, enjoy_uid: sharer }), undefined, '[draw]助力未记录')
      const { data: draw } = await getDrawDetailApi({ id })
      const [templates, { data: record }, invitations] = await Promise.all([
        aside(getDrawTempApi({ id }), [], '[draw]获取消息模板失败'),
        getDrawRecordApi({ id }),
        getmyEnjoyRecordApi({ id }),
      ])
      const activeDraw = draw.draw_status !== 1
      if (activeDraw) tell('抽奖已结束，请查看中奖名单')
      return {
        draw,
        templates,
        invitations,
        activeDraw,
        hasJoined: Boolean(record),
        isWin: (record?.prize_id ?? 0) > 0,
      }
    },
    { log: '[draw]抽奖获取失败' },
  )

  const hasJustJoined = ref(false)
  const drawLock = computed(() => !hasJustJoined.value && !page.data.value?.hasJoined)
  const submit = useSingleSubmit({
    what: `draw:${id}`,
    maybe: '可能已经参与抽奖',
    again: '再次提交将重新参与',
    reload: page.load,
    isDone: async () => Boolean(page.data.value?.hasJoined),
    loading: '加载中',
  })
  const { run: join, pending: isJoining } = useGuardedAction(
    async () => {
      await subscribeTemplates(page.data.value?.templates ?? [])
      const sent = await submit(postDrawSubmitApi({ id }))
      if (!sent) return
      // An empty answer is no success: the draw itself knows who is in it.
      if (!sent.answer) {
        await page.load()
        if (!page.data.value?.hasJoined) showToast({ title: '参与失败，请重试' })
        return
      }
      hasJustJoined.value = true
      tell('参与抽奖成功')
    },
    { log: '[draw]参与抽奖失败' },
  )

  /** Whoever opens the shared draw is counted for this user. */
  const myUid = () => page.data.value?.invitations[0]?.uid ?? getUserInfoFromCache()?.uid

  return { id, page, drawLock, join, isJoining, tipsText, showTips, myUid }
}

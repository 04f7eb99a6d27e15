import type { Id } from '@/api/wire'
import { appEvents } from '@/common/events'
import { onShow, onUnload } from '@/platform/page-hooks'
import { navPage, pageUrl } from '@/utils/route'

const openStorePage = (sid: Id) =>
  navPage(pageUrl('/store-page/product-showcase/template-1', { sid }), 'redirect')

/** Leads to the other branches of the store's brand; `show` takes the one that the finder hands back. */
export function useBranchSwitch(
  store: () => { brand: string; system_brand_id: Id; handsBack: boolean },
  show = openStorePage,
) {
  let chosen: Id | undefined
  let stop = () => {}

  function sequence() {
    const { brand, system_brand_id, handsBack } = store()
    const query = brand ? { brand } : { system_brand_id }
    if (handsBack) {
      stop()
      stop = appEvents.once('updateSid', sid => {
        chosen = sid
      })
    }
    navPage(pageUrl('/store-page/linkage/linkpage', { ...query, tbrStor: handsBack ? 'true' : undefined }))
  }

  // The finder hands the branch back before it closes: the page changes once it is on top again.
  onShow(() => {
    stop()
    if (chosen) show(chosen)
    chosen = undefined
  })
  onUnload(() => stop())

  return { sequence }
}

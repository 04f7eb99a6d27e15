import type { DiyPage } from '@/api/home'
import { getLaunchConfig } from '@/common/launch'
import { offerPage } from '@/utils/share'

/** Offers the home to friends; where its design has no words for that, the tenant's name and logo stand in. */
export async function shareHome({ custom_enjoy_title, custom_enjoy_image }: DiyPage) {
  const tenant = await getLaunchConfig()
  await offerPage({
    title: custom_enjoy_title || tenant?.title || '首页',
    path: '/pages/index/index?index=0',
    image: custom_enjoy_image || tenant?.logo,
  })
}

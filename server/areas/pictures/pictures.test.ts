import { expect, it } from 'vitest'
import type { DiyPage } from '@/api/home'
import { createPlatform } from '../../app'
import { hasIcon } from '../../kit/pictures/icons'
import { ask } from '../../testing'

it('draws every picture that the home, the stores and the personal centre name', async () => {
  const platform = createPlatform()
  const call = <T>(path: string) => ask<T>(platform, path)
  const answers = await Promise.all([
    call<DiyPage>('user.config.HomepageCustomization/getDefaultDiypage'),
    call('user.home.Home/storeList?psize=40&isShowGoodsBanner=5'),
    call('user.home.Home/shopCategoryList'),
    call('user.member.mine/home'),
  ])
  const paths = [...new Set(JSON.stringify(answers).match(/\/static\/[\w/.-]+/g))]
  const isDrawn = async (path: string) => {
    const icon = /(?:goods|stores|storefronts|icons|avatars)\/(.+)-\d+\.svg$/.exec(path)?.[1]
    return (await platform.app.request(path)).ok && (!icon || hasIcon(icon))
  }
  const drawn = await Promise.all(paths.map(isDrawn))
  expect(paths.length).toBeGreaterThan(100)
  expect(paths.filter((_, place) => !drawn[place])).toEqual([])
})

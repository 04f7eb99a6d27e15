/*
 * Checks the order in which shareHome falls back for the title and the picture: design, tenant,
 * then a fixed title with no picture. An empty title counts as none, as the second row shows.
 */
import { expect, it, vi } from 'vitest'
import { getLaunchConfig } from '@/common/launch'
import { offerPage } from '@/utils/share'
import { shareHome } from './share-home'

vi.mock('@/common/launch')
vi.mock('@/utils/share')

const DESIGN = { custom_enjoy_title: '想吃什么，马上到', custom_enjoy_image: 'meal.png' }
const TENANT = { title: '吉隆坡生活', logo: 'logo.png' }

it.each([
  ["the design's words", DESIGN, TENANT, '想吃什么，马上到', 'meal.png'],
  ["the tenant's name and logo", { custom_enjoy_title: '' }, TENANT, '吉隆坡生活', 'logo.png'],
  ['its plain name', {}, undefined, '首页', undefined],
])('shares the home with %s', async (_, design, tenant, title, image) => {
  vi.mocked(getLaunchConfig).mockResolvedValue(tenant)
  await shareHome(design)
  // The mocks are not reset here between rows, so the last call is the one that belongs to this
  // row.
  expect(offerPage).toHaveBeenLastCalledWith({ title, image, path: '/pages/index/index?index=0' })
})

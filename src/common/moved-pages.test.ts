/*
 * Runs old page addresses through parseUrl and newPlaceOf, and compares the whole new address,
 * query included.
 */
import { expect, it } from 'vitest'
import { parseUrl } from '@/platform/pages'
import { newPlaceOf } from './moved-pages'

// Only what the new page reads goes along: parent_uid is dropped, and an id with an escaped
// ampersand must stay escaped.
it.each([
  ['pages/home/category?cid=12', '/store-page/store-list/index?cid=12'],
  ['pages/home/category', '/store-page/store-list/index'],
  ['pages/home/circle?id=4', '/circle-page/home/index'],
  ['activity/pages/awardget?id=9&parent_uid=3', '/plugin-page/sharepacket/index?id=9'],
  ['activity/pages/awardget?id=a%26b', '/plugin-page/sharepacket/index?id=a%26b'],
  ['plugin/pages/paotui/diy?id=5', '/plugin-page/errander/index?pageId=5'],
])('opens %s at its new place', (old, url) => {
  const { path, query } = parseUrl(old)
  expect(newPlaceOf(path, query)).toBe(url)
})

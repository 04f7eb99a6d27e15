/*
 * Follows links to the store tab from a drawn block up to the page, and checks which links count
 * as such; the width cleaning of rich texts is tested here as well.
 */
import { expect, it, vi } from 'vitest'
import { createApp } from 'vue'
import { type DiyBlock, STORE_TAB } from './blocks'
import DiyBlocks from './DiyBlocks.vue'
import { leadsToStoreTab } from './links'
import { fillWidth } from './rich-text'

const link = `${STORE_TAB}?sid=3`

it.each<[string, DiyBlock, string]>([
  [
    'an icon opens the store tab as it is',
    { name: 'NavList', config: { status: 1, navList: [{ id: 1, title: '点餐', link }] } },
    STORE_TAB,
  ],
  ['a picture says how', { name: 'SingleImageGroup', config: { images: [{ url: 'a.png', link }] } }, link],
])('%s', (_, block, handed) => {
  // Both blocks hold the same link, yet the icon hands over the bare path and the picture keeps
  // `?sid=3`.
  const onHandoffTabbar = vi.fn()
  const root = document.createElement('div')
  createApp(DiyBlocks, { blocks: [block], screen: 'home', onHandoffTabbar }).mount(root)
  root.querySelector('button')?.click()
  expect(onHandoffTabbar).toHaveBeenCalledExactlyOnceWith(handed)
})

// The path has to be the whole link before the first "?", so a prefix is enough to rule it out.
it.each([`webview:https://shop.my/#${link}`, `miniProgram:appId_wx1,path_${link}`])(
  'is not the store tab of this app: %s',
  other => expect(leadsToStoreTab(other)).toBe(false),
)

it('takes the own width from the pictures of a text and from what holds them', () => {
  expect(
    fillWidth(`<p style="width:200px;color:red"><IMG alt="" style='width:50px' src="a.png"><br /></p>`),
  ).toBe('<p style="max-width:100%;color:red"><IMG alt="" src="a.png"></p>')
})

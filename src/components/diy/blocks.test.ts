/*
 * Parses a page text with nulls at each level and reads two blocks back, to show which nulls are
 * dropped and which survive.
 */
import { expect, it } from 'vitest'
import { configOf, parseBlocks } from './blocks'

it('takes what the designer left at null for what is not set', () => {
  const text = JSON.stringify([
    null,
    { name: 'Swiper', config: null },
    { name: 'NavList', config: { navList: [null, { id: 1, link: null }], type: null } },
    { name: 'From', config: { title: null, fromList: [{ type: 'text', text: '店名', max: null }] } },
  ])
  // Of four entries the bare null goes; Swiper stays, its null config turned into an empty one.
  const blocks = parseBlocks(text)
  expect(blocks).toHaveLength(3)
  expect(configOf(blocks, 'NavList')).toStrictEqual({ navList: [{ id: 1 }] })
  // A form answers with its fields as they came.
  expect(configOf(blocks, 'From')).toStrictEqual({ fromList: [{ type: 'text', text: '店名', max: null }] })
})

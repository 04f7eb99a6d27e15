/*
 * Checks what keeps goods from being offered, which view the camera goes to next, what a change of
 * category does to the pictures, and the way of an offer through quote and answer. The first three
 * tests call the functions of `goods` and `capture` directly, on variations of one complete
 * `goods`. The last one goes through the API client, whose HTTP layer is replaced by a test
 * platform started anew for each test, so its steps build on each other and must keep their order.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import * as client from '@/api/recycling'
import { heldFile, type PickedFile } from '@/components/image-upload-drag/picked-files'
import { httpRequest } from '@/platform/http'
import { startTestPlatform } from '../../../../server/testing'
import { nextEmpty } from './capture'
import {
  blankGoods,
  chooseCategory,
  copyOf,
  goodsObstacle,
  type PhotoSlot,
  type RecyclingGoods,
  toItem,
} from './goods'

vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))
vi.mock('@/utils/toast')

/**
 * `image` and `uri` differ on purpose: the expectations on sent items hold the `uri`, so sending
 * the display address instead would fail.
 */
const taken = (name: string): PhotoSlot => ({ name, image: `http://x/${name}`, uri: `/${name}`, tmp: true })
const goods: RecyclingGoods = {
  ...blankGoods(),
  id: 1,
  brandInfo: { id: 7, name: '鹿鸣', logo: 'http://x/logo' },
  category: '配饰',
  cate_id: 4,
  imageTypes: [taken('front'), taken('label')],
  extraPhotos: [heldFile('http://x/extra', '/extra')],
  description: '真丝方巾',
  phone: '13800138000',
}
const sending: PickedFile = { url: '', uri: '', status: 'uploading' }

// Each row changes the complete goods in a few fields. The third value is what a `single` goods
// answers and falls back to the second where both agree. Blank goods show the order of the checks:
// normally the brand is missed first, while a `single` goods skips that and stops at the category.
it.each<[change: Partial<RecyclingGoods>, obstacle: string, single?: string]>([
  [{}, ''],
  [{ phone: '+60 12-345 6789' }, ''],
  [{ ...blankGoods() }, '请选择品牌', '请选择商品品类'],
  [{ brandInfo: blankGoods().brandInfo }, '请选择品牌', ''],
  [{ imageTypes: [taken('front'), { name: '标签', image: 'http://x/1' }] }, '请上传标签图片', ''],
  [{ imageTypes: [{ ...taken('front'), image: 'http://x/example' }] }, ''],
  [{ extraPhotos: [sending] }, '图片上传中，请稍候'],
  [{ noteImages: [{ ...sending, status: 'failed' }] }, '有图片上传失败，请重试或删除'],
  [{ imageTypes: [], extraPhotos: [] }, '请至少上传1张商品图片'],
  [{ description: ' ' }, '请填写商品描述'],
  [{ phone: '' }, '请填写联系电话'],
  [{ phone: '12800138000' }, '请输入正确的手机号'],
])('%j: "%s"', (change, obstacle, single = obstacle) => {
  expect(goodsObstacle({ ...goods, ...change })).toBe(obstacle)
  expect(goodsObstacle({ ...goods, ...change }, true)).toBe(single)
})

it.each([
  ['x__x', 1, 2],
  ['_xxx', 1, 0],
  ['xxxx', 2, 2],
])('goes on to the next view without a picture: %s', (slots, current, next) => {
  // An `x` is a view already taken. With `_xxx` and current 1 nothing after place 1 is empty, so
  // the search starts over and finds 0.
  const views = [...slots].map(sign => ({ name: '', image: 'http://x/example', tmp: sign === 'x' }))
  expect(nextEmpty(views, current)).toBe(next)
})

it('keeps the pictures of another category, and shows them there again', () => {
  const changed = copyOf(goods)
  const urls = () => toItem(changed).images.map(({ url }) => url)
  chooseCategory(changed, { id: 1, name: '腕表', recovery_config: [{ name: 'dial', image: 'http://x/1' }] })
  expect([changed.imageTypes.length, changed.brandInfo.id]).toEqual([1, ''])
  expect(urls()).toEqual(['/front', '/label', '/extra'])
  // The empty `recovery_config` proves that the pictures come back from `otherViews`; slots made
  // from the config would leave none.
  chooseCategory(changed, { id: 4, name: '配饰', recovery_config: [] })
  expect(changed.imageTypes).toEqual(goods.imageTypes)
  expect(urls()).toEqual(['/front', '/label', '/extra'])
})

let platform: ReturnType<typeof startTestPlatform>
beforeEach(() => {
  platform = startTestPlatform()
  vi.mocked(httpRequest).mockImplementation(platform.answer)
})

it('sends the pictures as they were uploaded, and a quote is answered once', async () => {
  // `/gone` belongs to no picture and drops out, `/extra` and `/label` keep their recorded order,
  // and `/front`, which `uploads` doesn't know, goes last.
  const item = toItem({ ...goods, uploads: ['/gone', '/extra', '/label'] })
  expect(item.images).toEqual([{ url: '/extra' }, { url: '/label' }, { url: '/front' }])
  await client.submitRecyclingApi({ goodsList: [item, { ...item, description: '第二条' }] }).transmit()
  const [first] = await client.gteRecoveryList({ page: 1 })
  expect(first?.order_list.map(({ description }) => description)).toEqual(['真丝方巾', '第二条'])

  const o_id = first?.order_list[1]?.id ?? 0
  // There is no price yet, so accepting must fail; it takes the quote of the next step to make an
  // answer possible.
  await expect(client.editRecoveryApi({ o_id, status: client.ACCEPT_QUOTE })).rejects.toThrow()
  await platform.dev('recycling-quote', { id: o_id, price: 288 })
  expect(await client.getRecoveryInfoApi({ o_id })).toMatchObject({
    status_text: 'quoted',
    quotedPrice: '288.00',
  })
  await expect(client.cancelRequestApi({ o_id })).rejects.toMatchObject({ msg: '该申请已在处理，无法取消' })
  await client.editRecoveryApi({ o_id, status: client.REJECT_QUOTE })
  await expect(client.editRecoveryApi({ o_id, status: client.ACCEPT_QUOTE })).rejects.toThrow()
  expect((await client.getRecoveryInfoApi({ o_id })).status_text).toBe('rejected')
})

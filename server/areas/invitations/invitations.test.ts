/*
 * Runs the client's sharing and red-packet functions against a test platform, with httpRequest
 * mocked so that platform.answer replies. A fresh platform precedes each test, and writing another
 * token to the cache switches the signed-in user. The mock's recorded calls show how often a path
 * was asked, which is how the tests tell a repeated request from a remembered result.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { getPacketApi, getRedListApi, postConcatPacketApi } from '@/api/award'
import { getRedpacketListApi } from '@/api/meal-redpacket'
import { awardOf, sharedAward } from '@/packages/plugin-page/sharepacket/award'
import { httpRequest } from '@/platform/http'
import { setTokenToCache } from '@/utils/user-cache'
import { addUser, signIn } from '../../kit/users'
import { startTestPlatform } from '../../testing'
import { TEST_USER } from '../accounts/test-user'

vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))

let platform: ReturnType<typeof startTestPlatform>
beforeEach(() => {
  platform = startTestPlatform()
  // The reset clears the recorded calls, so callsTo starts from zero, and drops the
  // implementations that two of the tests install.
  vi.mocked(httpRequest).mockReset().mockImplementation(platform.answer)
})
const callsTo = (path: string) =>
  vi.mocked(httpRequest).mock.calls.filter(([{ url }]) => url.includes(`award.index/${path}`)).length

it('gives a friend a packet, once, and names the friend in the next link', async () => {
  const friend = addUser(platform, { nickname: '小林' })
  setTokenToCache(signIn(platform, friend))
  // The test user is the inviter here, and the friend is the one loading the page.
  const load = awardOf({ id: 1, parent_uid: TEST_USER.user.uid })

  const award = await load()
  await load()
  expect(award.homeredpacket).toEqual([{ discount: 6 }])
  expect(callsTo('receive')).toBe(1)
  expect(sharedAward(award).path).toBe(`/plugin-page/sharepacket/index?id=1&parent_uid=${friend.uid}`)

  // Back to the inviter, whose own list must now show the friend.
  setTokenToCache(signIn(platform, TEST_USER.user))
  const { onthewayList = [] } = await getPacketApi({ id: 1, parent_uid: '' })
  expect(onthewayList.map(({ nickname }) => nickname)).toContain('小林')
})

it('asks a campaign that gives nothing only once', async () => {
  vi.mocked(httpRequest).mockImplementation(async ({ url }) => ({
    status: 200,
    body: { code: 1, msg: '', data: url.includes('index/index') ? { redpacketInfo: { id: 1 } } : [] },
  }))
  const load = awardOf({ id: 1, parent_uid: '' })
  await load()
  await load()
  // Receiving is tried once although it yields no packet, so an empty outcome does not lead to
  // another try on the second load.
  expect([callsTo('receive'), callsTo('index')]).toEqual([1, 3])
})

it.each([
  { lost: 'answer', receives: 1 },
  { lost: 'call', receives: 2 },
])('fails when the $lost is lost, and then finds the one packet', async ({ lost, receives }) => {
  // Both attempts go through this one load function, so a failed first attempt must not stick to
  // it.
  const load = awardOf({ id: 1, parent_uid: '' })
  let isLost = false
  vi.mocked(httpRequest).mockImplementation(async request => {
    if (isLost || !request.url.includes('receive')) return platform.answer(request)
    isLost = true
    // For a lost answer the platform handles the request before the error is thrown, so the packet
    // already exists and one receive is enough. A lost call never reaches the platform, so the
    // second load has to send it again.
    if (lost === 'answer') await platform.answer(request)
    throw new TypeError('Failed to fetch')
  })

  await expect(load()).rejects.toMatchObject({ answered: false })
  expect((await load()).homeredpacket).toEqual([{ discount: 6 }])
  expect(callsTo('receive')).toBe(receives)
})

it('merges packets into one of their sum', async () => {
  await awardOf({ id: 1, parent_uid: '' })()
  const { recordList = [] } = await getRedListApi({ id: 1 })
  const ids = recordList.map(({ id }) => id)
  expect(ids).toHaveLength(3)

  // A single id is refused, and the same ids must still be usable for the real merge below.
  await expect(postConcatPacketApi({ recordList: ids.slice(0, 1) })).rejects.toMatchObject({
    msg: '请选择至少两个可用的红包',
  })
  await postConcatPacketApi({ recordList: ids })
  const { redPackets = [] } = await getRedpacketListApi({ status: 1 })
  // One entry of 18 remains, so the three merged packets have left the list.
  expect(redPackets.filter(({ title }) => /邀请|合成/.test(title)).map(({ discount }) => discount)).toEqual([
    18,
  ])
})

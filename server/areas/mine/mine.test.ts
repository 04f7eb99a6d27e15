/*
 * Binds a new account to an inviter through the app's API and checks that the announced packets
 * are really in the user's list.
 */
import { expect, it, vi } from 'vitest'
import { getRedpacketListApi } from '@/api/meal-redpacket'
import { bindingPromotionRelationship } from '@/api/spread'
import { httpRequest } from '@/platform/http'
import { setTokenToCache } from '@/utils/user-cache'
import { addUser, signIn } from '../../kit/users'
import { startTestPlatform } from '../../testing'
import { TEST_USER } from '../accounts/test-user'

// Hoisted above the imports by Vitest, so the API modules never see the real transport.
vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))

it('gives an invited friend the red packets that it tells of', async () => {
  const platform = startTestPlatform()
  vi.mocked(httpRequest).mockImplementation(platform.answer)
  // A new account has no inviter yet, which the binding requires; its token makes it the caller of
  // what follows.
  setTokenToCache(signIn(platform, addUser(platform, {})))
  const { data } = await bindingPromotionRelationship({ uid: TEST_USER.user.uid }).transmit()
  expect(data?.redpacket_data).toHaveLength(1)
  // Arrays must match in length too, so the list has to hold exactly the one packet. The empty
  // fallback can't hide a missing answer, as the check before would already have failed.
  expect((await getRedpacketListApi({ status: 1 })).redPackets).toMatchObject(data?.redpacket_data ?? [])
})

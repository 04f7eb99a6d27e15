import { expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { httpRequest } from '@/platform/http'
import { subscribeTemplates } from '@/platform/message-subscription'
import { startTestPlatform } from '../../../server/testing'
import { useDraw } from './useDraw'

const { shows } = vi.hoisted(() => ({ shows: [] as (() => Promise<unknown>)[] }))
vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))
vi.mock('@/platform/page-hooks', () => ({ usePage: () => ({ query: { id: '1', uid: '9002' } }) }))
vi.mock('@/platform/message-subscription', () => ({ subscribeTemplates: vi.fn() }))
vi.mock('@/base/useLoadOnShow', () => ({ useLoadOnShow: (load: () => Promise<unknown>) => shows.push(load) }))
vi.mock('@/base/useOwnPage')
vi.mock('@/utils/toast')

it('credits the friend before each look at the draw, and asks for its messages before joining', async () => {
  const platform = startTestPlatform()
  const calls: string[] = []
  vi.mocked(httpRequest).mockImplementation(request => {
    calls.push(new URL(request.url).pathname.split('/').at(-1) ?? '')
    return platform.answer(request)
  })
  const draw = effectScope().run(useDraw)
  const looks = () => calls.filter(call => ['enjoy', 'detail'].includes(call))
  for (const show of [...shows, ...shows]) await show()
  expect(looks()).toEqual(['enjoy', 'detail', 'enjoy', 'detail'])

  vi.mocked(subscribeTemplates).mockImplementation(async () => void calls.push('messages'))
  await draw?.join()
  expect(subscribeTemplates).toHaveBeenCalledWith(['draw-1'])
  expect(calls.slice(-2)).toEqual(['messages', 'draw'])
  expect(draw?.tipsText.value).toBe('参与抽奖成功')
})

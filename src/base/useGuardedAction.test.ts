/*
 * Lets an action fail after the user has moved to another page, and checks where the message turns
 * up.
 */
import { expect, it, vi } from 'vitest'
import { currentPage, navigateTo, reLaunch } from '@/platform/pages'
import { ApiError } from '@/utils/request'
import { useGuardedAction } from './useGuardedAction'

vi.mock('@/platform/page-files', () => ({ pageFile: () => async () => ({}) }))

it.each([
  ['refuses', { msg: '单号 YT7001 已报备' }, ['单号 YT7001 已报备']],
  ['is not reached', { msg: '连接错误', answered: false }, []],
])('a form whose server %s asks for reading on its own page: %j', async (_, failure, asked) => {
  vi.spyOn(console, 'error').mockReturnValue()
  await reLaunch('physicalDistribution/packageFiling')
  const form = currentPage()
  const { run } = useGuardedAction(
    async () => {
      // The form is covered before the failure, so the page in front is no longer the one `run`
      // noted at the tap.
      await navigateTo('store-page/search/index')
      throw new ApiError({ code: 0, ...failure })
    },
    { dialog: true },
  )
  await run()
  expect(form?.questions.value.map(({ content }) => content)).toEqual(asked)
  expect(currentPage()?.questions.value).toEqual([])
  // The message stands in one place or the other: as the form's question when the server answered,
  // in the document's text when it didn't.
  expect(document.body.textContent?.includes(failure.msg)).toBe(!asked.length)
})

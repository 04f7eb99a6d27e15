/*
 * Checks the error that uploadFile throws for each kind of failure, with HTTP mocked: `answered`
 * is true when the same file would be refused again, false when another try can help.
 */
import { expect, it, vi } from 'vitest'
import { httpRequest } from '@/platform/http'
import { getSystemInfo } from '@/platform/system-info'
import { uploadFile } from './upload'

vi.mock('@/platform/http')
vi.mock('@/platform/system-info', () => ({ getSystemInfo: vi.fn(() => ({ platform: 'ios' })) }))

it.each([
  ['a refusal', 200, { code: 0, msg: '文件过大，请重新选择', data: [] }, '文件过大，请重新选择', true],
  ['a file that the way to the server stops', 413, '', '文件过大，请重新选择', true],
  ['a server that is down', 502, '', '上传文件失败', false],
  ['an answer without an address', 200, { code: 1, data: null }, '上传文件失败', false],
])('says of %s whether another try can help', async (_, status, body, msg, answered) => {
  vi.mocked(httpRequest).mockResolvedValue({ status, body })
  await expect(uploadFile(new File(['x'], 'a.mp4'))).rejects.toMatchObject({ msg, answered })
})

it('refuses a film that would end the app on Android before it is sent', async () => {
  // The rows above have already sent files, and their calls would count below.
  vi.mocked(httpRequest).mockClear()
  vi.mocked(getSystemInfo, { partial: true }).mockReturnValueOnce({ platform: 'android' })
  // An own size hides the one that File inherits: 41 MiB, just over the limit of 40, without
  // filling memory.
  const film = Object.defineProperty(new File(['x'], 'a.mp4'), 'size', { value: 41 * 1024 * 1024 })
  await expect(uploadFile(film)).rejects.toMatchObject({ msg: '文件过大，请重新选择', answered: true })
  expect(httpRequest).not.toHaveBeenCalled()
})

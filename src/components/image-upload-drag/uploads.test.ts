/*
 * Runs the picture grid's logic without drawing it. Picked files pass through `sendFile` with a
 * mocked upload, and the helpers that judge the whole list are read after each step. The sorting
 * part checks that the tiles' places during a drag agree with the list after the drop.
 */
import { expect, it, vi } from 'vitest'
import { ApiError } from '@/utils/request'
import { uploadFile } from '@/utils/upload'
import { heldFile, isUploading, pickFile, sendFile, uploadedFiles, uploadObstacle } from './picked-files'
import { moveItem, placeDuringDrag } from './useDragSort'

vi.mock('@/utils/upload')

it('is uploading until the last picture has ended, and sends a failed one again', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  const files = [heldFile('/a.jpg'), pickFile(new File(['b'], 'b.jpg')), pickFile(new File(['c'], 'c.jpg'))]
  vi.mocked(uploadFile).mockImplementation(async file => {
    // The running call is already counted: the third picture fails as call 2 and gets through as
    // call 3. With `answered: false` no refusal is kept, so the obstacle suggests a retry.
    if (file === files[2]?.source && vi.mocked(uploadFile).mock.calls.length < 3)
      throw new ApiError({ code: 0, msg: '上传文件失败', answered: false })
    return { url: 'http://x/new.jpg', uri: '/new.jpg' }
  })
  const [, second, third] = files
  if (!second || !third) throw new Error('no pictures')

  await sendFile(second)
  expect(isUploading(files)).toBe(true)
  await sendFile(third)
  expect(isUploading(files)).toBe(false)
  expect(uploadObstacle(files)).toBe('有图片上传失败，请重试或删除')
  expect(uploadedFiles(files).map(({ uri }) => uri)).toEqual(['/a.jpg', '/new.jpg'])

  await sendFile(third)
  expect(uploadedFiles(files)).toHaveLength(3)
})

it.each([
  [0, 2, ['b', 'c', 'a', 'd']],
  [3, 1, ['a', 'd', 'b', 'c']],
])('shows the dragged order %i → %i as it will be', (from, to, order) => {
  const items = ['a', 'b', 'c', 'd']
  expect(moveItem(items, from, to)).toEqual(order)
  // For 0 → 2 both sides give 2, 0, 1, 3.
  expect(items.map((_, index) => placeDuringDrag(index, from, to))).toEqual(
    items.map(item => order.indexOf(item)),
  )
})

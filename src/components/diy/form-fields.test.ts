/*
 * Checks a form from both ends: the message that holds it back, and what is sent once it is filled
 * in. Both work on open fields built by `field`, which start unanswered and take only the answers
 * a case names.
 */
import { expect, it } from 'vitest'
import type { FormField } from '@/api/home'
import { heldFile, type PickedFile } from '@/components/image-upload-drag/picked-files'
import { answersOf, formObstacle, type OpenField } from './form-fields'

const field = (type: FormField['type'], answers: Partial<OpenField> = {}): OpenField => ({
  field: { type, text: '店名' },
  answer: '',
  ticked: [],
  files: [],
  ...answers,
})
const picture = (uri: string, status: PickedFile['status'] = 'done') => ({ ...heldFile(uri), status })

// The first field that lacks something decides: in the fourth row the filled textarea is passed
// over and the checkbox speaks before the empty text. A blank is no answer, but a radio's 0 is
// one, since only the empty string counts as unchosen.
it.each<[string, OpenField[]]>([
  ['店名必填', [field('text', { answer: ' ' })]],
  ['店名必填', [field('number')]],
  ['店名必选', [field('radio')]],
  ['店名必选', [field('textarea', { answer: 'x' }), field('checkbox'), field('text')]],
  ['店名必须上传', [field('upload')]],
  ['图片上传中，请稍候', [field('upload', { files: [picture('/a'), picture('/b', 'uploading')] })]],
  ['有图片上传失败，请重试或删除', [field('upload', { files: [picture('/b', 'failed')] })]],
  ['', [field('richText'), field('radio', { answer: 0 }), field('checkbox', { ticked: [2] })]],
  ['', []],
])('tells "%s"', (obstacle, fields) => {
  expect(formObstacle(fields)).toBe(obstacle)
})

it('sends the answers, the pictures that were kept and all that the server had set', () => {
  const files = ['/1.jpg', '/2.jpg', '/3.jpg'].map(uri => picture(uri))
  // `group` is unknown to `FormField`; it must come back all the same.
  const upload = { type: 'upload', text: '门面', max: 3, fileList: [], group: 7 } satisfies FormField & {
    group: number
  }
  const sent = answersOf([
    field('text', { answer: '兴记' }),
    field('checkbox', { ticked: ['早餐'] }),
    field('upload', { field: upload, files: files.slice(1) }),
  ])
  expect(sent).toEqual([
    { type: 'text', text: '店名', value: '兴记' },
    { type: 'checkbox', text: '店名', value: ['早餐'] },
    { ...upload, fileList: ['/2.jpg', '/3.jpg'] },
  ])
})

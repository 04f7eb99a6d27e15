import type { FormField } from '@/api/home'
import type { Id } from '@/api/wire'
import { type PickedFile, uploadedFiles, uploadObstacle } from '@/components/image-upload-drag/picked-files'

/** A field while it is filled in */
export interface OpenField {
  /** As the server set it */
  field: FormField
  /** Typed or chosen */
  answer: Id
  /** Of a "checkbox" */
  ticked: Id[]
  /** Of an "upload" */
  files: PickedFile[]
}

export const openFields = (fields: readonly FormField[] = []): OpenField[] =>
  fields.map(field => ({ field, answer: '', ticked: [], files: [] }))

function ownObstacle({ field: { type, text }, answer, ticked, files }: OpenField) {
  switch (type) {
    case 'text':
    case 'number':
    case 'textarea':
      return String(answer).trim() ? '' : `${text}必填`
    case 'radio':
      return answer === '' ? `${text}必选` : ''
    case 'checkbox':
      return ticked.length ? '' : `${text}必选`
    case 'upload':
      return files.length ? uploadObstacle(files) : `${text}必须上传`
    default:
      return ''
  }
}

/** What the first unfinished field lacks; empty for a complete form. */
export const formObstacle = (fields: readonly OpenField[]) =>
  fields.map(ownObstacle).find(obstacle => obstacle) ?? ''

/** The fields as the server set them, with the answers and the pictures that were kept. */
export const answersOf = (fields: readonly OpenField[]): FormField[] =>
  fields.map(({ field, answer, ticked, files }) => {
    if (field.type === 'richText') return field
    if (field.type === 'upload') return { ...field, fileList: uploadedFiles(files).map(({ uri }) => uri) }
    return { ...field, value: field.type === 'checkbox' ? ticked : answer }
  })

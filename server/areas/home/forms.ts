/*
 * Takes in what users submit through forms on designed pages. A submission needs a non-empty list
 * of fields or it is refused; it then joins a list held per platform, with the sender's uid and
 * the form's title.
 */
import type * as client from '@/api/home'
import { type Api, Refusal } from '../../kit/api'
import type { Platform } from '../../kit/platform'
import { owned } from '../../kit/users'

interface FilledForm {
  uid: number
  title: string
  fields: unknown[]
}

/** What users have sent with the forms of designed pages. */
const filledForms = owned((): FilledForm[] => [])

export function formCalls({ post }: Api, platform: Platform) {
  post<typeof client.diyFormCollectSubmitApi>('api/user.home.Home/diyFormCollectSubmit', call => {
    const fields = call.input.fields.formValueList
    if (!Array.isArray(fields) || !fields.length) throw new Refusal('请填写表单')
    filledForms(platform).push({ uid: call.user.uid, title: call.input.text('title'), fields })
  })
}

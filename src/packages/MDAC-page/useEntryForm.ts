/*
 * Holds the state of the arrival card form from opening to submission. The answers start from the
 * user's last application if there is one, and the lists then fill gaps with China as the default.
 * Changes come through answer and leave, or from a recognised passport that the user accepts.
 * submit checks everything, builds the application, sends it and keeps it for the next form. The
 * lists have to be passed in, but they may still be empty.
 */
import { computed, reactive, ref, shallowRef, toRefs, watch } from 'vue'
import { type EntryApplication, entrySubmit, identifyOfMainlandCN } from '@/api/arrival-card'
import { tellFailure } from '@/base/failure'
import { useGuardedAction } from '@/base/useGuardedAction'
import { useKeptEntries } from '@/base/useKeptEntries'
import { useOwnPage } from '@/base/useOwnPage'
import { useSingleSubmit } from '@/base/useSingleSubmit'
import {
  heldFile,
  keptPictures,
  type PickedFile,
  uploadedFiles,
  uploadObstacle,
} from '@/components/image-upload-drag/picked-files'
import { BASE_URL } from '@/config'
import { isId, isText, maybe, recordOf } from '@/platform/shape'
import { getStorageSync, setStorageSync } from '@/platform/storage'
import { showModal, showToast } from '@/utils/toast'
import { getUserInfoFromCache } from '@/utils/user-cache'
import {
  checkAnswers,
  type EntryAnswers,
  type EntryErrors,
  type EntryField,
  isPast,
  leaveField,
  mobileBeside,
  noAnswers,
  type PassportAnswers,
  readPassport,
} from './arrival-card'
import { byDicId, type EntryLists } from './entry-lists'

/** The last application, for the next traveller of the same trip; it is its user's alone. */
const LAST = 'lastMDACFormData'
type StoredApplication = EntryApplication & { uid?: number | string }
/**
 * The gender must be 1 or 2 because it is turned back into its shown text when the form opens.
 */
const isStored = recordOf<StoredApplication>({
  uid: maybe(isId),
  gender: (value): value is 1 | 2 => value === 1 || value === 2,
  email: isText,
  pass_port_url: isText,
})

/**
 * Without its leading slash the path is resolved below BASE_URL; with it, any path in BASE_URL
 * would be dropped. A full address stays as it is.
 */
const pictureAddress = (uri: string) => new URL(uri.replace(/^\//, ''), BASE_URL).href

/** The application as it is filled in: by hand, from the last one, and from a passport's picture. */
export function useEntryForm(lists: EntryLists) {
  const { ask } = useOwnPage()
  // Read anew at each call, so keep stores the user of that moment and not the one who opened the
  // form.
  const uid = () => getUserInfoFromCache()?.uid
  const stored = getStorageSync(LAST, isStored)
  const last = stored && stored.uid === uid() ? stored : undefined

  const idOf = (rows: { id: string | number; name: string }[], name: string) =>
    rows.find(row => row.name === name)?.id ?? ''
  const answers = reactive<EntryAnswers>(noAnswers())
  if (last) {
    // The picture and the owner are taken out, since neither is an answer; the picture goes into
    // pictures below.
    const { pass_port_url, uid: owner, ...fields } = last
    Object.assign(answers, fields, { gender: last.gender === 1 ? '男' : '女' })
    // Each day is judged alone, so a trip under way loses its start but keeps its end. The
    // passport's expiry is left in place for checkAnswers to report.
    for (const day of ['start_time', 'end_time'] as const)
      if (isPast(answers[day], new Date())) answers[day] = ''
  }
  // Most users are from China; what was chosen stays when a list comes late.
  watch(
    () => [idOf(lists.nations, '中国'), idOf(lists.codes, '（86）中国')] as const,
    ([country, code]) => {
      // Only empty fields are filled. While a list is missing, idOf gives an empty text and the
      // field stays open for the next run of the watcher.
      answers.national_id ||= country
      answers.set_out_city ||= country
      answers.setout_city_id ||= code
    },
    { immediate: true },
  )
  // A restored address counts as confirmed already, so it need not be typed twice again.
  const confirmEmail = ref(last?.email ?? '')
  const pictures = ref<PickedFile[]>(
    last?.pass_port_url ? [heldFile(pictureAddress(last.pass_port_url), last.pass_port_url)] : [],
  )
  // toRefs ties each entry to its field in answers, so a value written through this object reaches
  // the form. It comes after the restoring above, which has then already set the fields.
  useKeptEntries(reactive({ ...toRefs(answers), confirmEmail, pictures: keptPictures(pictures) }))
  const errors = ref<EntryErrors>({})

  const cities = computed(() => {
    // Compared as texts because an id may be a number in one place and a text in the other.
    // Without a matching state there are no cities.
    const state = lists.states.find(({ dic_id }) => String(dic_id) === String(answers.state_dic_id))
    return Object.values(state?.child ?? {}).map(byDicId)
  })

  function answer(field: EntryField, value: string | number) {
    // A city belongs to its state, so another state clears it, while choosing the same one again
    // keeps it. The comparison has to come before the new value is stored.
    if (field === 'state_dic_id' && value !== answers.state_dic_id) answers.city_dic_id = ''
    answers[field] = value
    errors.value[field] = ''
  }

  // Writes back what leaveField lets stand, so the field never shows characters that were refused.
  // A dialog appears when something was removed; other errors just stand under the field.
  function leave(field: EntryField | 'confirmEmail') {
    const typed = field === 'confirmEmail' ? confirmEmail.value : String(answers[field])
    const { value, error, removed } = leaveField(field, typed, String(answers.email))
    if (field === 'confirmEmail') confirmEmail.value = value
    else answers[field] = value
    errors.value[field] = error
    if (removed) showModal({ title: '提示', content: error })
  }

  // What was read waits here until takePassport is called, so a recognition never overwrites the
  // answers by itself.
  const passport = shallowRef<PassportAnswers>()
  // The first uploaded file that has a source; files without one are passed over and start no
  // recognition.
  const newPicture = () => uploadedFiles(pictures.value).find(({ source }) => source)?.uri
  watch(newPicture, async uri => {
    // Cleared before anything else, so that the result of an earlier picture cannot be accepted
    // while the new one is being read.
    passport.value = undefined
    if (!uri) return
    showToast({ title: '识别中...' })
    try {
      const found = readPassport(await identifyOfMainlandCN({ image_url: uri }), lists.countries)
      // The picture may have been changed or removed during the request. A late answer is then
      // dropped, and so is a late failure below.
      if (uri !== newPicture()) return
      if (found) passport.value = found
      else showToast({ title: '未能识别护照，请手动填写' })
    } catch (error) {
      if (uri === newPicture()) tellFailure(error, '[arrival-card]护照识别失败', '未能识别护照，请手动填写')
    }
  })
  function takePassport(found: PassportAnswers) {
    Object.assign(answers, found)
    passport.value = undefined
  }

  const submitOnce = useSingleSubmit({
    // The passport number and departure date name the submission, so another traveller or another
    // trip counts as a different one.
    what: () => `arrival-card:${answers.passport_no}:${answers.start_time}`,
    maybe: '入境卡可能已经提交',
    again: '再次提交将重复申请',
    loading: '提交中',
  })
  const { run: submit, pending } = useGuardedAction(
    async () => {
      const { errors: found, lines } = checkAnswers(answers, confirmEmail.value, new Date())
      errors.value = found
      // The pictures are looked at only when the answers have no errors, so the dialog never mixes
      // the two.
      const content = lines.join('\n') || uploadObstacle(pictures.value)
      if (content) return void showModal({ title: '提示', content })
      // The answers hold just the id of the calling code, but mobileBeside needs its name to find
      // the digits.
      const code = lists.codes.find(({ id }) => String(id) === String(answers.setout_city_id))
      const application = applicationOf(answers, uploadedFiles(pictures.value)[0]?.uri ?? '', code?.name)
      // Returning here leaves the previously kept application in place; keep runs for an accepted
      // one alone.
      if (!(await submitOnce(entrySubmit(application)))) return
      keep(application)
      ask({ title: '提示', content: '提交成功' })
    },
    { log: '[arrival-card]提交入境卡失败', dialog: true },
  )

  // By now the application has been accepted. A full or refused storage is therefore just logged,
  // as throwing would make the action report a failed submission.
  function keep(application: EntryApplication) {
    try {
      setStorageSync(LAST, { ...application, uid: uid() })
    } catch (error) {
      console.error('保存表单数据失败:', error)
    }
  }

  return {
    answers,
    answer,
    confirmEmail,
    errors,
    leave,
    pictures,
    cities,
    passport,
    takePassport,
    submit,
    pending,
  }
}

/**
 * Turns the form's values into what is sent: typed fields become texts, and chosen ids go out
 * unchanged. Any gender other than "女" becomes 1, which relies on checkAnswers having refused an
 * empty one before.
 */
function applicationOf(answers: EntryAnswers, pass_port_url: string, code = ''): EntryApplication {
  const { national_id, setout_city_id, trvl_type, set_out_city, stay_type, state_dic_id, city_dic_id } =
    answers
  return {
    en_name: String(answers.en_name),
    birth_time: String(answers.birth_time),
    gender: answers.gender === '女' ? 2 : 1,
    national_id,
    setout_city_id,
    passport_no: String(answers.passport_no),
    passport_no_expire: String(answers.passport_no_expire),
    email: String(answers.email),
    mobile: mobileBeside(code, String(answers.mobile)),
    start_time: String(answers.start_time),
    end_time: String(answers.end_time),
    flight_number: String(answers.flight_number),
    trvl_type,
    set_out_city,
    stay_type,
    stay_address: String(answers.stay_address),
    state_dic_id,
    city_dic_id,
    post_code: String(answers.post_code),
    pass_port_url,
  }
}

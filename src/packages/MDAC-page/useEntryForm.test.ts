/*
 * Runs useEntryForm against a test platform that answers its requests, and checks what outlives a
 * single form. The cases cover the last application being kept and offered again, a list that
 * arrives late, and a passport reading that is overtaken by a change of picture. Each case begins
 * with the same day, the same user and no stored application.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { effectScope, nextTick } from 'vue'
import { pickFile } from '@/components/image-upload-drag/picked-files'
import { httpRequest } from '@/platform/http'
import { removeStorageSync } from '@/platform/storage'
import { showModal } from '@/utils/toast'
import { setUserInfoToCache } from '@/utils/user-cache'
import { startTestPlatform } from '../../../server/testing'
import { loadEntryLists } from './entry-lists'
import { useEntryForm } from './useEntryForm'

vi.mock('@/base/useOwnPage')
vi.mock('@/base/useKeptEntries')
vi.mock('@/platform/http', () => ({ httpRequest: vi.fn() }))
vi.mock('@/utils/toast')

let platform: ReturnType<typeof startTestPlatform>
beforeEach(() => {
  // This also wipes the implementation of httpRequest, so the platform has to be connected again
  // below, before any form opens.
  vi.resetAllMocks()
  // The day is 25 December 2026 at noon. Only Date is faked: real timers are needed by waitFor and
  // by the setTimeout in the last case.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 11, 25, 12) })
  platform = startTestPlatform()
  vi.mocked(httpRequest).mockImplementation(platform.answer)
  setUserInfoToCache({ uid: 1 })
  // Otherwise an application kept by one case would fill in the form of the next.
  removeStorageSync('lastMDACFormData')
})

afterEach(() => vi.useRealTimers())

/**
 * The lists are loaded first, as on a real visit. The scope gives the form's watchers and computed
 * values an owner outside a component; run may return undefined, hence the check.
 */
async function openForm() {
  const { lists } = await loadEntryLists()
  const form = effectScope().run(() => useEntryForm(lists))
  if (!form) throw new Error('no form')
  return form
}

/** The file as it stands once uploaded */
const uploaded = (uri: string) => Object.assign(pickFile(new File(['x'], 'x.png')), { uri, status: 'done' })

it('keeps an accepted application for its user alone, without the days that have passed', async () => {
  const form = await openForm()
  // Nationality, port of departure and calling code are left out on purpose: the form fills them
  // in for China, and the submission would fail its checks without them.
  Object.assign(form.answers, {
    en_name: 'CHEN XIAOMAN',
    birth_time: '18/06/1994',
    gender: '女',
    passport_no: '1',
    passport_no_expire: '05/03/2031',
    email: 'a@b.c',
    mobile: '1',
    start_time: '30/12/2026',
    end_time: '02/01/2027',
    flight_number: 'MH371',
    trvl_type: 1,
    stay_type: 11,
    stay_address: 'Jalan Ampang',
    state_dic_id: 100,
    city_dic_id: 101,
    post_code: '50450',
  })
  form.confirmEmail.value = 'a@b.c'

  vi.spyOn(console, 'error').mockReturnValue()
  await form.submit()
  // The first submission, with passport number "1", is not accepted, so a newly opened form must
  // still be empty.
  expect((await openForm()).answers.en_name).toBe('')

  form.answer('passport_no', 'E12345678')
  await form.submit()
  expect(showModal).toHaveBeenCalledWith({ title: '提示', content: '提交成功' })
  const next = await openForm()
  expect(next.answers).toMatchObject({ en_name: 'CHEN XIAOMAN', gender: '女', city_dic_id: 101 })

  // On 31 December the departure of 30/12/2026 has passed and is cleared, while the return on
  // 02/01/2027 is kept.
  vi.setSystemTime(new Date(2026, 11, 31))
  expect((await openForm()).answers).toMatchObject({ start_time: '', end_time: '02/01/2027' })

  setUserInfoToCache({ uid: 2 })
  expect((await openForm()).answers.en_name).toBe('')
})

it('opens without a list that is refused, and takes it when it comes', async () => {
  vi.spyOn(console, 'warn').mockReturnValue()
  // Refuses the list of countries alone; every other request still reaches the platform.
  vi.mocked(httpRequest).mockImplementation(async request =>
    request.url.endsWith('api/user.national.index')
      ? { status: 200, body: { code: 0, msg: '系统繁忙', data: null } }
      : platform.answer(request),
  )
  const { lists, load } = await loadEntryLists()
  const form = effectScope().run(() => useEntryForm(lists))
  expect([lists.nations.length, lists.stays.length > 0, form?.answers.national_id]).toEqual([0, true, ''])

  vi.mocked(httpRequest).mockImplementation(platform.answer)
  await load.countries()
  // The watcher that fills in the nationality runs after the list has changed, not during the
  // assignment.
  await nextTick()
  expect(lists.nations.find(({ id }) => id === form?.answers.national_id)?.name).toBe('中国')
})

it('drops what was read from a picture that is gone', async () => {
  const form = await openForm()
  // Stands in until the held request arrives and puts its resolve function here.
  let answerFirst = () => {}
  vi.mocked(httpRequest).mockImplementationOnce(async request => {
    await new Promise<void>(resolve => {
      answerFirst = resolve
    })
    return platform.answer(request)
  })
  form.pictures.value = [uploaded('/first.png')]
  // Four requests loaded the lists, so the fifth is the recognition of the first picture. Removing
  // the picture earlier would test nothing.
  await vi.waitFor(() => expect(httpRequest).toHaveBeenCalledTimes(5))
  form.pictures.value = []
  answerFirst()
  // Waits for every answer and then for one more turn of the event loop. Without this, the check
  // below could pass simply because the late answer had not been handled yet.
  await Promise.all(vi.mocked(httpRequest).mock.results.map(({ value }) => value))
  await new Promise(resolve => setTimeout(resolve))
  expect(form.passport.value).toBeUndefined()

  form.pictures.value = [uploaded('/second.png')]
  await vi.waitFor(() => expect(form.passport.value?.birth_time).toBe('18/06/1994'))
})

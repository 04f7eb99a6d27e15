/*
 * Serves the arrival card form: fixed lists to choose from, passport details to fill in, and the
 * submission. The lists are public calls registered with `open`, the other two use `post`. What is
 * kept of an accepted application is the user's uid and the passport number.
 */
import type * as client from '@/api/arrival-card'
import { type Api, Refusal } from '../../kit/api'
import type { Area } from '../../kit/area'
import { type Platform, part } from '../../kit/platform'
import { CALLING_CODES, COUNTRIES, STAYS, TRAVEL_TYPES } from './lists'

/** Accepted applications */
const applications = part((): { uid: number; passport: string }[] => [])

/** The arrival card: its lists, the reading of passports, and the application. */
function calls({ open, post }: Api, platform: Platform) {
  open.get<typeof client.getTrvlTypeListsi>('api/user.national.index/trvlTypeLists', () => TRAVEL_TYPES)
  open.get<typeof client.getStayLists>('api/user.national.index/stayLists', () => STAYS)
  open.get<typeof client.getSetoutCityLists>('api/user.national.index/setoutCityLists', () => CALLING_CODES)
  open.get<typeof client.getNationality>('api/user.national.index', () => COUNTRIES)

  // The picture isn't read: whatever image is named, the answer is the same passport.
  post<typeof client.identifyOfMainlandCN>('api/user.ocr.passport/identifyOfMainlandCN', ({ input }) => {
    if (!input.text('image_url')) throw new Refusal('请上传护照')
    return {
      FamilyName: 'CHEN',
      FirstName: 'XIAOMAN',
      BirthDate: '19940618',
      PassportNo: 'E12345678',
      Sex: 'F',
      ExpiryDate: '20310305',
      Nationality: 'CHN',
    }
  })
  post('api/user.entryInfo.index/entrySubmit', ({ input, user }) => {
    const passport = input.text('passport_no')
    // A letter followed by 5 to 11 letters, digits or underscores, in upper or lower case.
    // E12345678 passes; a number starting with a digit doesn't.
    if (!/^[A-Z]\w{5,11}$/i.test(passport)) throw new Refusal('护照号码格式不正确')
    // Sending the form again adds another row.
    applications(platform).push({ uid: user.uid, passport })
  })
}

export const arrivalCardArea: Area = { calls }

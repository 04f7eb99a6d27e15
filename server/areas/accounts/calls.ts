/*
 * Signs users in by password, SMS code or outside identity, and registers, changes, merges and
 * deletes accounts. Calls on `open` serve guests, while those on `post` work on the signed-in
 * user. Two maps kept per platform link separate requests: `sendCode` stores a code that
 * `useSmsCode` later spends, and the captcha call stores a text that `checkCaptcha` compares. Each
 * way of logging in ends in `loginResult`, which issues the token.
 */
import { type Api, type GuestCall, Refusal } from '../../kit/api'
import type { Input } from '../../kit/input'
import { type Platform, part } from '../../kit/platform'
import { addUser, removeUser, signIn, type User, users } from '../../kit/users'
import { addressesOf } from './addresses'
import { captchaPicture } from './captcha'

/**
 * The two lookaheads demand at least one letter and one digit: abc123 passes, while abcdef and
 * abc-123 do not.
 */
const PASSWORD = /^(?=.*[a-z])(?=.*\d)[a-z\d]{6,15}$/i
const DIGITS = '0123456789'
/**
 * Leaves out I, L, O, 0 and 1, which are easily confused in a picture. The letters are all
 * capitals, so checkCaptcha can upper-case what was typed.
 */
const CAPTCHA_LETTERS = 'ABCDEFGHJKMNPQRSTUVWXYZ23456789'

const random = (letters: string, length: number) =>
  Array.from(crypto.getRandomValues(new Uint32Array(length)), value => letters[value % letters.length]).join(
    '',
  )

/** An SMS is asked for with the calling code in front of the number, a login is not. */
const smsPhone = (input: Input) => {
  // For +60 and 600191112222 this gives 0191112222, the form in which a login sends the number.
  // With +86, or when the prefix is absent, the number stays whole.
  const area = input.text('countryCodeText', '+86').replace(/\D/g, '')
  const number = input.text('mobile')
  return area !== '86' && number.startsWith(area) ? number.slice(area.length) : number
}

/**
 * Avatars stored as a path get the origin of the request in front; others are passed on as they
 * are.
 */
export const pictureOf = ({ avatar }: User, origin: string) =>
  avatar.startsWith('/') ? origin + avatar : avatar

/** The last code sent to each number */
const smsCodes = part(() => new Map<string, string>())
/**
 * The text of each picture by its key; an entry goes once a registration or a password reset has
 * succeeded with it.
 */
const captchas = part(() => new Map<string, string>())

export function accountCalls({ open, post }: Api, platform: Platform) {
  /** An account is known by its number as it was typed: with another 0 in front it is another one. */
  const userByPhone = (number: string) => users(platform).find(({ mobile }) => mobile && mobile === number)

  const loginResult = (user: User, { origin }: GuestCall) => ({
    avatar: pictureOf(user, origin),
    nickname: user.nickname,
    mobile: user.mobile,
    uid: user.uid,
    token: signIn(platform, user),
  })

  // Spends a code: it is deleted on a match and stays after a wrong try. Callers therefore put
  // this after their other checks, or a later refusal would cost the user the code.
  function useSmsCode(phone: string, code: string) {
    const codes = smsCodes(platform)
    if (!code || codes.get(phone) !== code) throw new Refusal('验证码错误或已过期')
    codes.delete(phone)
  }

  function sendCode(phone: string) {
    if (!/^\d{7,}$/.test(phone)) throw new Refusal('请输入正确的手机号')
    const code = random(DIGITS, 6)
    // A second request replaces the earlier code, so only the newest one for a number is valid.
    smsCodes(platform).set(phone, code)
    platform.log(`SMS code for ${phone}: ${code}`)
  }

  // Only compares and does not delete, because one picture serves two requests: getRegCode checks
  // it before the SMS goes out, and accountReg checks it again.
  function checkCaptcha({ input }: GuestCall) {
    const answer = captchas(platform).get(input.text('captcha_key'))
    if (!answer || answer !== input.text('captcha_code').toUpperCase()) throw new Refusal('图形验证码错误')
  }

  /** The checks that a registration and a new password share. */
  function checkNewPassword(call: GuestCall) {
    const { input } = call
    if (!PASSWORD.test(input.text('password'))) throw new Refusal('密码由长度为6-15位的数字和字母组成')
    if (input.text('password') !== input.text('confirm_password')) throw new Refusal('两次密码输入不一致')
  }

  open.post('api/user.system.code/getCode', ({ input }) => sendCode(smsPhone(input)))
  open.post('api/user.system.code/getRegCode', call => {
    checkCaptcha(call)
    sendCode(smsPhone(call.input))
  })
  // A list that is not empty allows phone numbers of every country.
  open.get('api/user.system.code/getI18n', () => [{ is_google_map: 0 }])
  open.post('api/Captcha/generate', () => {
    const key = crypto.randomUUID()
    const text = random(CAPTCHA_LETTERS, 4)
    captchas(platform).set(key, text)
    return { captcha_key: key, captcha_img: captchaPicture(text) }
  })

  open.post('api/user.member.account/accountLogin', call => {
    const user = userByPhone(call.input.text('mobile'))
    // An account without a password, such as one made by SMS or an outside login, cannot get in
    // here until it has set one.
    if (!user?.password || user.password !== call.input.text('password')) throw new Refusal('账号或密码错误')
    return loginResult(user, call)
  })

  open.post('api/user.member.account/mobileLoginAutoRegister', call => {
    const { input } = call
    const mobile = input.text('mobile')
    useSmsCode(mobile, input.text('code'))
    // A number that is already known signs in to its account; the phone area and invite code
    // matter only for a new one.
    const user =
      userByPhone(mobile) ??
      addUser(platform, {
        mobile,
        phoneArea: input.text('phone_area'),
        inviter: input.text('invite_code'),
      })
    return loginResult(user, call)
  })

  open.post('api/user.member.account/accountReg', call => {
    const { input } = call
    const mobile = input.text('mobile')
    checkCaptcha(call)
    checkNewPassword(call)
    if (userByPhone(mobile)) throw new Refusal('该手机号已注册，请直接登录')
    // Comes after the captcha, password and duplicate checks, so a mistake in those leaves the SMS
    // code usable for the next try.
    useSmsCode(mobile, input.text('sms_code'))
    captchas(platform).delete(input.text('captcha_key'))
    const user = addUser(platform, {
      mobile,
      phoneArea: input.text('phone_area'),
      password: input.text('password'),
      inviter: input.text('invite_code'),
    })
    return loginResult(user, call)
  })

  open.post('api/user.member.account/forgetPwd', call => {
    const { input } = call
    // The user is looked up first, but an unknown number is reported only after the captcha and
    // the password have passed.
    const user = userByPhone(input.text('mobile'))
    checkCaptcha(call)
    checkNewPassword(call)
    if (!user) throw new Refusal('该手机号尚未注册')
    useSmsCode(user.mobile, input.text('sms_code'))
    captchas(platform).delete(input.text('captcha_key'))
    user.password = input.text('password')
  })

  // Accounts of others are known here by whatever their provider handed over.
  const outsideLogin = (path: string, identity: (input: Input) => string) =>
    open.post(path, call => {
      const name = identity(call.input)
      if (!name) throw new Refusal('授权失败，请重试')
      // The first login with an identity creates the account and later ones find it again by the
      // same string.
      const linked = users(platform).find(({ outsideId }) => outsideId === name)
      const user =
        linked ??
        addUser(platform, {
          outsideId: name,
          nickname: '微信用户',
          inviter: call.input.text('invite_code'),
        })
      return loginResult(user, call)
    })
  outsideLogin('api/user.member.account/wechatAppLogin', input => input.text('wechat_code'))
  outsideLogin('api/user.member.account/openidLoginAutoRegister', input => input.text('openid'))
  outsideLogin('api/user.member.account/appleAuthLogin', ({ fields }) =>
    fields.apple_user_info ? JSON.stringify(fields.apple_user_info) : '',
  )

  post('api/user.member.account/changePwd', call => {
    const { user, input } = call
    // A user who has no password yet may set a first one without naming an old one.
    if (user.password && user.password !== input.text('old_password')) throw new Refusal('原密码错误')
    checkNewPassword(call)
    user.password = input.text('password')
  })
  post('api/user.member.account/checkPwdSet', ({ user }) => ({ pwd_set: Boolean(user.password) }))

  // Gives undefined both for a free number and for one the user already holds, so binding one's
  // own number again is not a merge.
  const otherHolder = (number: string, user: User) => {
    const holder = userByPhone(number)
    return holder && holder !== user ? holder : undefined
  }
  post('api/user.member.account/checkMobileAccountApi', ({ user, input }) => ({
    data: otherHolder(input.text('mobile'), user)?.uid ?? 0,
  }))

  /** Binding a number that another account holds merges the two: the user signs in again as that account. */
  const bindPhone = (user: User, mobile: string, phoneArea: string) => {
    // The result tells the client what happened: 1 means the number was bound to this account, -1
    // that the account was merged into the holder's and its session is over.
    const holder = otherHolder(mobile, user)
    if (!holder) {
      Object.assign(user, { mobile, phoneArea })
      return { data: 1 }
    }
    holder.balance += user.balance
    holder.points += user.points
    // The holder keeps an outside identity it already has and takes over the user's only when it
    // has none.
    holder.outsideId ??= user.outsideId
    // Has to run before removeUser, while the addresses can still be found by the old uid. If the
    // holder has no addresses, the user's default is kept, so there is one default either way.
    if (addressesOf(platform, holder).length)
      for (const address of addressesOf(platform, user)) address.isDefault = false
    // Naming the holder as heir passes the user's belongings on; deleteAccount calls the same
    // function without an heir.
    removeUser(platform, user, holder)
    return { data: -1 }
  }
  post('api/user.member.account/moblieBind', ({ user, input }) => {
    useSmsCode(input.text('mobile'), input.text('code'))
    return bindPhone(user, input.text('mobile'), input.text('phone_area'))
  })
  post('api/user.member.account/moblieBindByWechatAuth', ({ user, input }) => {
    // Without a code anybody could take over the account that holds the number.
    if (otherHolder(input.text('mobile'), user)) throw new Refusal('该手机号已绑定过账号，请使用验证码验证')
    return bindPhone(user, input.text('mobile'), input.text('phone_area'))
  })
  open.post('api/user.member.account/wechatGetPhoneNumber', () => ({ data: { phoneNumber: '0123456789' } }))
  post('api/user.member.account/deleteAccount', ({ user }) => removeUser(platform, user))
}

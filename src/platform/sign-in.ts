/*
 * Tells which sign-ins can be offered here and carries them out. Where the sandbox is present it
 * goes first: both providers are listed, and once the developer confirms, fixed values come back
 * without a real provider being asked. The sign-in functions don't check whether their provider is
 * available, so `getSignInProviders` should be asked before one is offered.
 */
import { Capacitor } from '@capacitor/core'
import { hasWechat, Wechat } from './mini-program'
import { askSandbox, hasSandbox } from './sandbox'

export type SignInProvider = 'weixin' | 'apple'

interface AppleUser {
  openId: string
  email: string
  fullName: { familyName: string; givenName: string }
  identityToken: string
  authorizationCode: string
}

/**
 * A failing query counts as not installed, so it can't keep Apple from being listed.
 */
async function isWechatInstalled() {
  try {
    return hasWechat() && (await Wechat.isInstalled()).installed
  } catch (error) {
    console.warn('[sign-in]微信不可用', error)
    return false
  }
}

export async function getSignInProviders(): Promise<SignInProvider[]> {
  if (hasSandbox()) return ['weixin', 'apple']
  const providers: SignInProvider[] = []
  if (await isWechatInstalled()) providers.push('weixin')
  if (Capacitor.getPlatform() === 'ios') providers.push('apple')
  return providers
}

/**
 * `fail` and `cancel` both reject, with the same message.
 */
async function confirmInSandbox(title: string) {
  if ((await askSandbox({ title, detail: '测试账号' })) !== 'complete') throw new Error('login:fail cancel')
}

/** The one-time code that the server exchanges for the user's WeChat account. */
export async function signInWithWechat(): Promise<string> {
  if (!hasSandbox()) return (await Wechat.signIn()).code
  await confirmInSandbox('微信登录')
  return 'sandbox-wechat-code'
}

export async function signInWithApple(): Promise<AppleUser> {
  if (hasSandbox()) {
    await confirmInSandbox('Apple 登录')
    const fullName = { familyName: '陈', givenName: '美玲' }
    return {
      openId: 'sandbox-apple',
      email: 'test@example.com',
      fullName,
      identityToken: '',
      authorizationCode: '',
    }
  }
  const { SignInWithApple } = await import('@capacitor-community/apple-sign-in')
  const { response } = await SignInWithApple.authorize({
    clientId: '',
    redirectURI: '',
    scopes: 'email name',
  })
  // Apple tells name and email only at the first authorization; at later ones these fields are
  // empty text.
  return {
    openId: response.user ?? '',
    email: response.email ?? '',
    fullName: { familyName: response.familyName ?? '', givenName: response.givenName ?? '' },
    identityToken: response.identityToken,
    authorizationCode: response.authorizationCode,
  }
}

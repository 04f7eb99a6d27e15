import { getTokenFromCache } from './user-cache'

export const isLoggedIn = () => Boolean(getTokenFromCache())

/** Resolves with a login, rejects without one. */
export const checkUserIsLogin = () => (isLoggedIn() ? Promise.resolve() : Promise.reject())

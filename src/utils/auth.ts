/*
 * Counts a user as logged in while the cache holds a non-empty token; the server is not asked.
 */
import { getTokenFromCache } from './user-cache'

export const isLoggedIn = () => Boolean(getTokenFromCache())

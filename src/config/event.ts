/** Sent after every order submit; store carts reload when it arrives. */
export const REFRESH_STORE_EVENT = 'refresh_store'

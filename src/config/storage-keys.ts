// Names under which the device keeps its cache entries (see utils/user-cache).
export const TOKEN_KEY = 'sv_token'
export const USER_INFO = 'sv_user-info'
export const LOCATION_INFO = 'sv_location-info'
export const ORDER_ADDRESS_CHOOSE_ID = 'sv_order-address-choose-id'
export const USER_SEARCH_HISTORY = 'sv_user_search_history'
export const TANGSHI_INFO = 'sv_tangshi-info'
export const LAST_UID = 'sv_last-uid'

/** The page of its own and the popup over a store's menu are one checkout; this is where they differ. */
export interface CheckoutVariant {
  /** Turns away from a store that has set no business hours. */
  checksHours: boolean
  /** Names the agents who buy from the outside coffee brand, not the brand. */
  namesAgents: boolean
  /** Prices the order anew whenever it is shown again; otherwise when the address sheet opens. */
  reloadsWhenShown: boolean
  /** A room-service time closes its sheet and prices the order anew; a pickup from the user's door needs one. */
  pricesServiceTime: boolean
  /** Keeps its form when it is left for another dish. The popup stays while its store page does. */
  keepsForm: boolean
  /** Says which photos are required, and how many may be sent. */
  explainsPhotos: boolean
}

export const CHECKOUT_PAGE: CheckoutVariant = {
  checksHours: true,
  namesAgents: true,
  reloadsWhenShown: true,
  pricesServiceTime: true,
  keepsForm: true,
  explainsPhotos: true,
}

export const CHECKOUT_POPUP: CheckoutVariant = {
  checksHours: false,
  namesAgents: false,
  reloadsWhenShown: false,
  pricesServiceTime: false,
  keepsForm: false,
  explainsPhotos: false,
}

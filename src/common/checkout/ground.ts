/** The ground of a checkout page: the bar's colour goes on below it and fades. */
export const CHECKOUT_GROUND =
  'linear-gradient(var(--theme-general-color) calc(45px + env(safe-area-inset-top)), transparent 240px) top / 100% 240px no-repeat var(--ground)'

/** A layout unit is a 750th of the app's width, which in a wide window is narrower than the window. */
export const rpxToCalc = (style: string) =>
  style.replace(/(-?(?:\d+\.?\d*|\.\d+))rpx\b/g, 'calc($1 * var(--rpx))')

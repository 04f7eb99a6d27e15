import type { Plugin } from 'postcss'

const LENGTH = /(?<![\w#.-])(-?(?:\d+\.?\d*|\.\d+))rpx\b/g

/** A layout unit is a 750th of the app's width, which in a wide window is narrower than the window. */
export const rpxToCalc = (value: string) => value.replace(LENGTH, 'calc($1 * var(--rpx))')

export function rpx(): Plugin {
  return {
    postcssPlugin: 'rpx',
    Declaration(declaration) {
      if (declaration.value.includes('rpx')) declaration.value = rpxToCalc(declaration.value)
    },
  }
}

/*
 * Rewrites CSS values that contain rpx; PostCSS visits a changed declaration again, and the check
 * lets finished ones pass.
 */
import type { Plugin } from 'postcss'
import { rpxToCalc } from '../src/utils/rpx.ts'

export function rpx(): Plugin {
  return {
    postcssPlugin: 'rpx',
    Declaration(declaration) {
      if (declaration.value.includes('rpx')) declaration.value = rpxToCalc(declaration.value)
    },
  }
}

/*
 * Shows how fitToWidth rewrites pictures, widths and line breaks in goods details.
 */
import { expect, it } from 'vitest'
import { fitToWidth } from './detail-html'

const STYLE = 'style="max-width:100%;height:auto;display:block;margin-top:0;margin-bottom:0;width:100%;"'

// A width without a closing semicolon stays as it is, and so does a break without a slash.
it.each([
  [`<IMG style='width:900px' WIDTH="900" height='20' src="a.png">`, `<img ${STYLE}    src="a.png">`],
  ['<p style="color:red;width:900px;">伞</p>', '<p style="color:red;max-width:100%;">伞</p>'],
  ['<p style="width:900px">伞</p>', '<p style="width:900px">伞</p>'],
  ['一<br>二<br />三<BR/>', '一<br>二三'],
  [undefined, ''],
])('%s', (html, fitted) => {
  expect(fitToWidth(html)).toBe(fitted)
})

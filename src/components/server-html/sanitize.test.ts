// @vitest-environment jsdom
import { expect, it } from 'vitest'
import { sanitize } from './sanitize'

it.each([
  ['<p onclick="steal()">饭</p>', '<p>饭</p>'],
  ['<script>steal()</script>面', '面'],
  ['<a href="javascript:steal()">点我</a>', '<a>点我</a>'],
  ['<a href="https://x.my">点我</a>', '<a href="https://x.my">点我</a>'],
  ['<p style="width:30rpx">饭</p>', '<p style="width:calc(30 * var(--rpx))">饭</p>'],
])('makes %s safe', (html, safe) => {
  expect(sanitize(html)).toBe(safe)
})

// @vitest-environment jsdom
import { expect, it } from 'vitest'
import { sanitize } from './sanitize'

// In the rpx case only the style is converted; the same 30rpx in the visible text must stay.
it.each([
  ['<p onclick="steal()">饭</p>', '<p>饭</p>'],
  ['<script>steal()</script>面', '面'],
  ['<a href="javascript:steal()">点我</a>', '<a>点我</a>'],
  ['<a href="https://x.my">点我</a>', '<a href="https://x.my">点我</a>'],
  ['<p style="width:30rpx">长 30rpx</p>', '<p style="width:calc(30 * var(--rpx))">长 30rpx</p>'],
  [
    '<img src="/a.png"><img alt="菜单" src="/b.png">',
    '<img src="/a.png" alt=""><img alt="菜单" src="/b.png">',
  ],
  ['<div class="van-overlay" id="app">假页面</div>', '<div>假页面</div>'],
])('makes %s safe', (html, safe) => {
  expect(sanitize(html)).toBe(safe)
})

// Property names are matched as written, so an escape or a comment inside one drops the
// declaration without decoding it. Of the three margins only the last stays: the first has a
// negative length, the second has brackets that are no colour's.
it.each([
  ['position:fixed;inset:0;z-index:9999;color:#333', 'color:#333'],
  ['POSITION : fixed', ''],
  ['pos\\69tion:fixed', ''],
  ['/**/position:fixed', ''],
  ['margin:0 -100px;margin-top:calc(0px - 100vh);margin:0 auto', 'margin:0 auto'],
  ['transform:scale(9);color:rgba(0, 0, 0, .5)', 'color:rgba(0, 0, 0, .5)'],
  ['background:url(https://spy.my/a.png);background:#fff', 'background:#fff'],
  ['background:u\\72l(//spy.my)', ''],
  ['color:red;font-size:16px !important', 'color:red;font-size:16px !important'],
])('leaves of the style %s only "%s"', (style, safe) => {
  // When no declaration survives, the style attribute goes too.
  expect(sanitize(`<p style="${style}">饭</p>`)).toBe(safe ? `<p style="${safe}">饭</p>` : '<p>饭</p>')
})

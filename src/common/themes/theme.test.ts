/*
 * Feeds `loadTheme` with invented server answers and reads the outcome from the style text in
 * `state.skin`. `arrive` sets the answer and waits for the theme to be on, then `colorOf` picks
 * single colours out of it. Some tests pin exact colours, while the table tests measure contrast,
 * so that a change to the colour rules may move a shade but not make text or buttons unreadable.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { useTheme } from '@/base/theme'
import { skinPeeler, state, updateCurrencyUnit } from '@/state'
import { defaultSkin } from '@/state/default-skin'
import { isTheme, type ThemeRecord } from '@/state/theme'
import { contrast } from '@/utils/color'
import request from '@/utils/request'
import { loadTheme } from './handoff-theme'

// Vitest lifts this above the imports, so `handoff-theme` already gets the fake `get` when it
// loads.
vi.mock('@/utils/request', () => ({ default: { get: vi.fn() } }))

/**
 * The colon belongs to the match, else a longer name with the same start could be taken. A colour
 * that the skin doesn't set gives undefined.
 */
const colorOf = (name: string) =>
  state.skin
    .split(';')
    .find(entry => entry.startsWith(`${name}:`))
    ?.slice(name.length + 1)

const arrive = (theme: ThemeRecord) => {
  vi.mocked(request.get).mockResolvedValue(theme)
  return loadTheme()
}

// The skin lives in module state and would carry over from one test to the next.
beforeEach(() => {
  skinPeeler(defaultSkin)
  vi.spyOn(console, 'log').mockReturnValue()
})

it('keeps the default skin for the default theme and for a nameless answer', async () => {
  await arrive({ name: 'default' })
  // `loadTheme` keeps the default theme but doesn't put it on. `defaultTheme` would drop
  // `--general-bg-tr`, so finding it proves that the skin was left alone.
  expect([isTheme(), colorOf('--general-bg-tr')]).toEqual([false, 'transparent'])
  // Removes what the first answer left, so the null below speaks for the nameless answer only.
  localStorage.clear()
  await arrive({})
  expect(localStorage.getItem('theme')).toBeNull()
})

it('puts on the green theme', async () => {
  await arrive({ name: 'green' })
  expect([isTheme(), colorOf('--general-bg-tr')]).toEqual([true, undefined])
  expect(colorOf('--theme-btn-get-color')).toBe('rgba(0,0,0,0.1)')
})

it('colours a page that opened while a logout had cleared the theme', async () => {
  await arrive({ name: 'green' })
  localStorage.clear()
  // Taken while storage is empty, hence false at first. The same ref must turn true when the theme
  // arrives, without a second `useTheme` call.
  const { isThemed } = useTheme()
  expect(isThemed.value).toBe(false)
  await arrive({ name: 'green' })
  expect(isThemed.value).toBe(true)
})

it('takes only colours from the server', async () => {
  // The font colour fails `isColor`, so the text is chosen from the brand alone and becomes
  // '#080808'. In style text, its semicolon would start a declaration of its own.
  await arrive({ name: 'diy', theme_color: '#00AA00', font_color: 'red;background:url(//evil)' })
  expect(colorOf('--theme-general-color')).toBe('#00AA00')
  expect(colorOf('--theme-general-text')).toBe('#00AA00')
  expect(colorOf('--general-color-text')).toBe('#080808')
  expect(state.skin).not.toContain('evil')
})

const own = (theme_color: string, font_color: string): ThemeRecord => ({
  name: 'diy',
  theme_color,
  font_color,
})
// A row pins as many colours as it lists. White on '#00AA00' has a contrast just above 3 and is
// kept; on the yellow it is about 1.5, so '#080808' replaces it. A white brand can't be seen on
// white, so its text colour '#111111' becomes the mark and the button.
it.each<[ThemeRecord, ...colors: string[]]>([
  // the theme, its text, marks on white, words, behind what is chosen
  [own('#111111', '#FFFFFF'), '#FFFFFF', '#111111', '#111111', '#eeeeee'],
  [own('#1A3FD0', '#FFFFFF'), '#FFFFFF', '#1A3FD0', '#1A3FD0', '#eff2fc'],
  [own('#FFFFFF', '#111111'), '#111111', '#111111'],
  [own('#00AA00', '#FFFFFF'), '#FFFFFF', '#00AA00'],
  [own('rgba(255, 202, 40, 1)', '#fff'), '#080808'],
  [own('#ffe', '#ffd'), '#080808'],
  [{ name: 'green' }, 'rgba(0, 0, 0, 1)'],
])('can be read in %o', async (theme, ...expected) => {
  await arrive(theme)
  const colors = ['--general-color-text', '--brand-mark', '--brand-text', '--brand-tint'].map(
    name => colorOf(name) ?? '',
  )
  const [text = '', mark = '', words = '', tint = ''] = colors
  expect(colors.slice(0, expected.length)).toEqual(expected)
  expect(contrast(text, colorOf('--theme-general-color') ?? '')).toBeGreaterThanOrEqual(3)
  expect(contrast(mark, '#fff')).toBeGreaterThanOrEqual(3)
  expect(contrast(words, tint)).toBeGreaterThanOrEqual(4.5)
  const button = colorOf('--general-btn-bg') ?? ''
  expect(contrast(colorOf('--general-btn-color') ?? '', button)).toBeGreaterThanOrEqual(3)
  // The same limit at which `diyTheme` swaps a near-white brand with its text.
  expect(contrast(button, '#fff')).toBeGreaterThanOrEqual(1.2)
})

it.each([own('#111111', '#FFFFFF'), own('#FFFFFF', '#111111'), own('#1A3FD0', '#FFFFFF'), { name: 'green' }])(
  'tells the buttons and badges of a cart from what they stand on in %o',
  async theme => {
    await arrive(theme)
    // A theme without strip colours of its own is measured with those of the general button. For
    // '#111111' they do differ: it is too close to the dark strip, so the strip button turns white
    // and the add button '#5c5c60'.
    const color = (name: string, fallback: string) => colorOf(name) ?? fallback
    const button = color('--general-btn-bg', '')
    const onStrip = color('--strip-btn-bg', button)
    const strip = color('--theme-cart-info-bg', '')
    const badge = color('--theme-currentValue-bg', '')
    expect(contrast(onStrip, strip)).toBeGreaterThanOrEqual(1.2)
    expect(contrast(color('--strip-btn-color', color('--general-btn-color', '')), onStrip)).toBeGreaterThan(
      4.5,
    )
    expect(contrast(color('--add-btn-bg', '#1c1c1e'), button)).toBeGreaterThan(1.5)
    expect(contrast(color('--theme-currentValue-color', ''), badge)).toBeGreaterThan(4)
    expect(contrast(badge, button)).toBeGreaterThan(1.5)
    expect(contrast(color('--theme-cart-info-delivery-price-color', ''), strip)).toBeGreaterThan(7)
  },
)

it('keeps the currency label when an answer has none', () => {
  updateCurrencyUnit('MYR')
  updateCurrencyUnit(undefined)
  expect(state.currencyUnit).toBe('MYR')
  // The label is shared state that `beforeEach` doesn't reset, so 'MYR' must not stay behind.
  updateCurrencyUnit('RM')
})

import { skinPeeler, type ThemeEntry } from '@/state'
import { defaultSkin } from '@/state/default-skin'
import { keepTheme, type ThemeRecord } from '@/state/theme'
import { contrast, isColor, shadeOn, textOn, tintOf } from '@/utils/color'
import request from '@/utils/request'

const DARK = '#1c1c1e'

const getTheme = () => request.get<ThemeRecord>('api/user.home.Home/getThemeStyle')

const defaultTheme = () =>
  defaultSkin
    .filter(({ name }) => name !== '--general-bg-tr')
    .map(entry =>
      entry.name === '--theme-mine-topbg-bg'
        ? {
            ...entry,
            color: 'linear-gradient(236.48deg, rgba(246, 211, 147, 1) 0%, rgba(236, 189, 93, 1) 100%)',
          }
        : entry,
    )

/**
 * The tenant's own colours. What is filled with the brand has its text, marks on white have the brand where it
 * can be seen there. The server's colours go into style text, so anything that is no colour is left at its default.
 */
function diyTheme({ theme_color = '', font_color = '' }: ThemeRecord): ThemeEntry[] {
  const brand = isColor(theme_color) ? theme_color : '#FFCA28'
  const text = textOn(brand, isColor(font_color) ? font_color : undefined)
  /** On the white of the pages a white brand is drawn in its text's colour. */
  const [accent, onAccent] = contrast('#ffffff', brand) < 1.2 ? [text, brand] : [brand, text]
  const mark = shadeOn('#ffffff', accent, 3)
  const tint = tintOf(mark)
  const isDark = contrast(accent, DARK) < 1.5
  const colors: Record<string, string> = {
    '--theme-general-color': brand,
    '--general-color-text': text,
    '--general-btn-bg': accent,
    '--general-btn-color': onAccent,
    '--theme-general-text': brand,
    '--theme-switch-active-bg': mark,
    '--theme-switch-active-color': textOn(mark, onAccent),
    '--theme-subOrder-OpacityBg': tint,
    '--theme-mine-topbg1': `linear-gradient(${tint}, #FFFFFF)`,
  }
  const entries = defaultTheme().map(({ name, color }) => ({ name, color: colors[name] ?? color }))
  return [
    ...entries,
    { name: '--brand-mark', color: mark },
    { name: '--brand-text', color: shadeOn(tint, accent) },
    { name: '--brand-tint', color: tint },
    // On the dark strip of the cart, and beside the dark button that only fills it, a dark brand needs another.
    { name: '--strip-btn-bg', color: isDark ? onAccent : accent },
    { name: '--strip-btn-color', color: isDark ? accent : onAccent },
    { name: '--add-btn-bg', color: isDark ? '#5c5c60' : DARK },
    // The picture of the headset is dark.
    { name: '--headset-ground', color: contrast(brand, '#080808') < 5 ? '#ffffff' : 'transparent' },
  ]
}

async function upDataTheme(name: string, record: ThemeRecord = {}) {
  if (!name) return
  if (name === 'green') skinPeeler((await import('./green')).greenTheme)
  else if (name === 'diy') skinPeeler(diyTheme(record))
  else skinPeeler(name === 'default' ? defaultTheme() : [])
}

/** Fetches the tenant's theme, keeps it for the next start and puts it on. */
export async function loadTheme() {
  const theme = await getTheme()
  if (!theme?.name) return
  keepTheme(theme)
  if (theme.name !== 'default') await upDataTheme(theme.name, theme)
}

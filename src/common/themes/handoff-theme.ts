import { skinPeeler, type ThemeEntry } from '@/state'
import { defaultSkin } from '@/state/default-skin'
import { keepTheme, type ThemeRecord } from '@/state/theme'
import { isColor } from '@/utils/color'
import request from '@/utils/request'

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

/** The server's colours go into style text, so anything that is no colour is left at its default. */
function diyTheme({ theme_color = '', font_color = '' }: ThemeRecord): ThemeEntry[] {
  const colors: Record<string, string> = {
    '--theme-general-color': theme_color,
    '--theme-general-text': theme_color,
    '--general-color-text': font_color,
  }
  return defaultTheme().map(({ name, color }) => ({
    name,
    color: isColor(colors[name] ?? '') ? (colors[name] ?? color) : color,
  }))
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

import { WEB_URL } from '@/config'
import { writeClipboard } from './clipboard'

export interface SharedPage {
  title: string
  /** Page path with its query. */
  path: string
}

const pageAddress = (path: string) => new URL(`#/${path.replace(/^\/+/, '')}`, WEB_URL).href

/** Offers the page to the device's share menu; a browser without one gets the address on the clipboard. */
export async function sharePage({ title, path }: SharedPage): Promise<'shared' | 'copied'> {
  const { Share } = await import('@capacitor/share')
  const url = pageAddress(path)
  if (!(await Share.canShare()).value) {
    await writeClipboard(url)
    return 'copied'
  }
  await Share.share({ title, url })
  return 'shared'
}

import { WEB_URL } from '@/config'
import { writeClipboard } from './clipboard'
import { downloadFile, offerPicture } from './files'
import { withinTime } from './time-limit'

export interface SharedPage {
  title: string
  /** Page path with its query. */
  path: string
  /** Address of a picture that goes along */
  image?: string
}

const pageAddress = (path: string) => new URL(`#/${path.replace(/^\/+/, '')}`, WEB_URL).href

/** ms that the tap waits for the picture: without it the page is shared all the same */
const PICTURE_TIME = 3000

async function pictureAt(address: string) {
  try {
    return await withinTime(PICTURE_TIME, () => downloadFile(address))
  } catch (error) {
    console.warn('[share]没有图片', error)
    return null
  }
}

/** Offers the page to the device's share menu; a browser without one gets the address on the clipboard. */
export async function sharePage({ title, path, image }: SharedPage): Promise<'shared' | 'copied'> {
  const { Share } = await import('@capacitor/share')
  const url = pageAddress(path)
  if (!(await Share.canShare()).value) {
    await writeClipboard(url)
    return 'copied'
  }
  // Chats show the text; the title is the subject of a mail.
  const words = { title, text: title || undefined, url }
  const picture = image ? await pictureAt(image) : null
  const isOffered = picture && (await offerPicture(picture, 'velnora.jpg', words))
  if (!isOffered) await Share.share(words)
  return 'shared'
}

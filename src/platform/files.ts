import { Capacitor } from '@capacitor/core'
import { withinTime } from './time-limit'

// Files that leave the app: shown, shared or kept. On a phone they pass through the app's cache folder,
// a browser saves them.

/** Invoices and pictures are small: what takes longer doesn't arrive. */
const LONGEST_DOWNLOAD = 60_000

/** Rejects when the server has no such file or doesn't answer. */
export function downloadFile(url: string): Promise<Blob> {
  return withinTime(LONGEST_DOWNLOAD, async signal => {
    // An iPhone's native HTTP takes only encoded addresses.
    const response = await fetch(new URL(url, location.href).href, { signal })
    if (!response.ok) throw new Error(`downloadFile:fail ${response.status}`)
    return response.blob()
  })
}

/** Shows a document; rejects when the device has nothing that opens it. */
export async function openFile(file: Blob, name: string) {
  if (!Capacitor.isNativePlatform()) return saveInBrowser(file, name)
  const { FileViewer } = await import('@capacitor/file-viewer')
  // The path that comes back is encoded, and the viewer looks for it as it stands: only the ending counts.
  const path = await writeToCache(file, `document${/\.\w+$/.exec(name)?.[0] ?? ''}`)
  await FileViewer.openDocumentFromLocalPath({ path })
}

const ALBUM = 'Velnora'

/** Keeps a picture in the phone's album; `isRefused` tells a rejection for want of the permission. */
export async function savePicture(picture: Blob, name = 'velnora.jpg') {
  if (!Capacitor.isNativePlatform()) return saveInBrowser(picture, name)
  const { Media } = await import('@capacitor-community/media')
  const path = await toDataUrl(picture)
  if (Capacitor.getPlatform() === 'ios') return void (await Media.savePhoto({ path }))
  // Android takes pictures only into an album of the app's own.
  const folder = (await Media.getAlbumsPath()).path
  const find = async () =>
    (await Media.getAlbums()).albums.find(
      ({ name, identifier }) => name === ALBUM && identifier.startsWith(folder),
    )
  let album = await find()
  if (!album) {
    await Media.createAlbum({ name: ALBUM })
    album = await find()
  }
  await Media.savePhoto({ path, albumIdentifier: album?.identifier })
}

export const isRefused = (error: unknown) =>
  typeof error === 'object' && error !== null && 'code' in error && error.code === 'accessDenied'

/** Offers a picture and what is said with it; false where no share menu takes one. Rejects when the user leaves the menu. */
export async function offerPicture(picture: Blob, name: string, words: { text?: string; url?: string } = {}) {
  if (Capacitor.isNativePlatform()) {
    const { Share } = await import('@capacitor/share')
    await Share.share({ ...words, files: [await writeToCache(picture, name)] })
    return true
  }
  const files = [new File([picture], name, { type: picture.type })]
  if (!navigator.canShare?.({ files })) return false
  await navigator.share({ ...words, files })
  return true
}

/** Offers a picture to the device's share menu; a browser without one saves it. */
export async function sharePicture(picture: Blob, name = 'velnora.jpg'): Promise<'shared' | 'saved'> {
  if (await offerPicture(picture, name)) return 'shared'
  saveInBrowser(picture, name)
  return 'saved'
}

function saveInBrowser(file: Blob, name: string) {
  const link = document.createElement('a')
  link.href = URL.createObjectURL(file)
  link.download = name
  link.click()
  setTimeout(() => URL.revokeObjectURL(link.href), 60_000)
}

async function writeToCache(file: Blob, name: string) {
  const { Directory, Filesystem } = await import('@capacitor/filesystem')
  const path = name.replace(/[/\\]/g, '_')
  const { uri } = await Filesystem.writeFile({
    path,
    data: await toDataUrl(file),
    directory: Directory.Cache,
  })
  return uri
}

function toDataUrl(file: Blob) {
  return new Promise<string>((resolve, reject) => {
    const reader = new FileReader()
    reader.onload = () => resolve(String(reader.result))
    reader.onerror = () => reject(reader.error)
    reader.readAsDataURL(file)
  })
}

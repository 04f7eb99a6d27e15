import { Capacitor } from '@capacitor/core'

/** Lets the user pick pictures; an empty list when the user closes the picker. */
export async function chooseImages({ count = 9 }: { count?: number } = {}): Promise<File[]> {
  if (!Capacitor.isNativePlatform()) return chooseFiles('image/*', count)
  const { Camera } = await import('@capacitor/camera')
  const picked = await Camera.pickImages({ limit: count, quality: 80 }).catch(unlessCancelled)
  return Promise.all((picked?.photos ?? []).map(({ webPath, format }) => toFile(webPath, format)))
}

/** In a browser the picker offers the camera by itself. */
export const needsCameraChoice = () => Capacitor.isNativePlatform()

/** Opens the phone's camera app; an empty list when the user leaves it without a picture. */
export async function shootImage(): Promise<File[]> {
  const { Camera, CameraResultType, CameraSource } = await import('@capacitor/camera')
  const options = { resultType: CameraResultType.Uri, source: CameraSource.Camera, quality: 80 }
  const photo = await Camera.getPhoto(options).catch(unlessCancelled)
  return photo?.webPath ? [await toFile(photo.webPath, photo.format)] : []
}

/** The plugin reports a closed picker as a failure. */
function unlessCancelled(error: unknown) {
  if (!/cancel/i.test(String(error))) throw error
  return undefined
}

/** Lets the user pick a video; undefined when the user closes the picker. */
export const chooseVideo = async () => (await chooseFiles('video/*', 1))[0]

async function toFile(path: string, format: string) {
  const blob = await (await fetch(path)).blob()
  return new File([blob], `image.${format}`, { type: blob.type || `image/${format}` })
}

/** Safari before 16.4 doesn't tell that its picker was closed: nothing may wait for the answer. */
function chooseFiles(accept: string, count: number) {
  return new Promise<File[]>(resolve => {
    const input = document.createElement('input')
    Object.assign(input, { type: 'file', accept, multiple: count > 1, hidden: true })
    const finish = () => {
      input.remove()
      resolve([...(input.files ?? [])].slice(0, count))
    }
    input.onchange = finish
    input.oncancel = finish
    // Outside of the document it may be cleared away while the picker is open.
    document.body.append(input)
    input.click()
  })
}

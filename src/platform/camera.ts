export interface Camera {
  takePicture: () => Promise<File>
  /** Resolves with whether the light is on: many cameras have none. */
  setFlash: (isOn: boolean) => Promise<boolean>
  stop: () => void
}

/** Shows what the camera sees in the video element; rejects without a camera or the permission. */
export async function openCamera(video: HTMLVideoElement, isFront = false): Promise<Camera> {
  const stream = await navigator.mediaDevices.getUserMedia({
    video: {
      facingMode: isFront ? 'user' : 'environment',
      width: { ideal: 1920 },
      height: { ideal: 1080 },
    },
  })
  const stop = () => {
    for (const track of stream.getTracks()) track.stop()
    if (video.srcObject === stream) video.srcObject = null
  }
  try {
    video.srcObject = stream
    await video.play()
  } catch (error) {
    stop()
    throw error
  }

  return {
    stop,
    async takePicture() {
      const canvas = document.createElement('canvas')
      canvas.width = video.videoWidth
      canvas.height = video.videoHeight
      canvas.getContext('2d')?.drawImage(video, 0, 0)
      const picture = await new Promise<Blob | null>(resolve => canvas.toBlob(resolve, 'image/jpeg', 0.9))
      if (!picture) throw new Error('takePhoto:fail')
      return new File([picture], 'photo.jpg', { type: picture.type })
    },
    async setFlash(isOn) {
      const light: MediaTrackConstraintSet & { torch: boolean } = { torch: isOn }
      try {
        await stream.getVideoTracks()[0]?.applyConstraints({ advanced: [light] })
      } catch (error) {
        console.warn('[camera]没有闪光灯', error)
        return false
      }
      const settings: MediaTrackSettings & { torch?: boolean } =
        stream.getVideoTracks()[0]?.getSettings() ?? {}
      return settings.torch ?? false
    },
  }
}

/** Reads one code from a picture: whatever reader the browser lacks comes along, with its program in the app. */
export async function createCodeReader() {
  const [{ BarcodeDetector, prepareZXingModule }, { default: program }] = await Promise.all([
    import('barcode-detector/ponyfill'),
    import('zxing-wasm/reader/zxing_reader.wasm?url'),
  ])
  prepareZXingModule({ overrides: { locateFile: () => program } })
  const detector = new BarcodeDetector()
  return async (image: HTMLVideoElement | Blob) => (await detector.detect(image))[0]?.rawValue
}

import { uploadFile } from '@/utils/upload'
import { type PickedVideo, sendFile } from './picked-files'

const once = (target: EventTarget, name: string) =>
  new Promise((resolve, reject) => {
    target.addEventListener(name, resolve, { once: true })
    target.addEventListener('error', reject, { once: true })
    setTimeout(reject, 5000, new Error(name))
  })

async function firstFrame(address: string): Promise<Blob | null> {
  const video = document.createElement('video')
  Object.assign(video, { muted: true, playsInline: true, preload: 'auto', src: address })
  // An iPhone loads nothing by itself, whatever "preload" says.
  video.load()
  await once(video, 'loadeddata')
  video.currentTime = 0.1
  await once(video, 'seeked')
  const canvas = document.createElement('canvas')
  canvas.width = video.videoWidth
  canvas.height = video.videoHeight
  canvas.getContext('2d')?.drawImage(video, 0, 0)
  return new Promise(resolve => canvas.toBlob(resolve, 'image/jpeg', 0.8))
}

/** Sends the cover first, so that a finished video has it. A video without a cover is still a video. */
export async function sendVideo(video: PickedVideo) {
  video.status = 'uploading'
  try {
    const frame = video.cover ? null : await firstFrame(video.localUrl ?? '')
    if (frame) video.cover = (await uploadFile(frame)).url
  } catch (error) {
    console.warn('[upload]视频封面生成失败', error)
  }
  await sendFile(video)
}

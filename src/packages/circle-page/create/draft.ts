/*
 * Turns what the user has written into the request that publishes it, and names what still stands
 * in the way. toPost checks neither text nor uploads, so obstacleOf has to be asked before it.
 */
import type { NewPost } from '@/api/circle'
import type { Id } from '@/api/wire'
import type { Place } from '@/common/address/place'
import {
  isUploading,
  type PickedFile,
  type PickedVideo,
  uploadedFiles,
  uploadObstacle,
} from '@/components/image-upload-drag/picked-files'

export interface Draft {
  text: string
  pictures: PickedFile[]
  /** Stands in place of the pictures. */
  video: PickedVideo | null
  place?: Place
  store?: { id: Id; title: string }
  /** A topic of the circle */
  topic?: Id
}

export const placeName = ({ name, address }: Place) => name || address

/**
 * A topic replaces the circle: circle 1 with topic 12 sends cate_id 12.
 */
export function toPost({ text, pictures, video, place, store, topic }: Draft, circle: Id): NewPost {
  return {
    content: text,
    cate_id: topic ?? circle,
    imgs: video ? [] : uploadedFiles(pictures).map(({ uri }) => uri),
    ...(place && { lat: place.lat, lng: place.lng, address: placeName(place) }),
    video_url: video?.url ?? '',
    video_cover: video?.cover ?? '',
    file_type: video ? 1 : 0,
    store_id: store?.id ?? '',
  }
}

/** Why the post can't be sent yet; empty when it can. */
export function obstacleOf({ text, pictures, video }: Draft) {
  // The first obstacle wins, and missing text comes last. A refused video is dealt with before a
  // failed one, whose message offers another try.
  if (isUploading(pictures)) return '请等待图片上传完毕'
  if (video?.status === 'uploading') return '请等待视频上传完毕'
  if (video?.refusal) return '视频无法上传，请删除后重新选择'
  if (video?.status === 'failed') return '视频上传失败，请重试或删除'
  return uploadObstacle(pictures) || (text.trim() ? '' : '请输入内容')
}

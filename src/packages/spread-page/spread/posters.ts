import { getSpreadPoster } from '@/api/spread'
import { composePicture, loadPicture } from '@/platform/compose-picture'
import { ApiError } from '@/utils/request'

/** The server names pictures that may be gone. */
function refuse(error: unknown): never {
  console.error('[spread]海报图片加载失败', error)
  throw new ApiError({ code: 0, msg: '海报图片加载失败' })
}

/** The invitation as the server lays it out, in the pixels of its background. */
export async function composeInvitation(): Promise<Blob> {
  const poster = await getSpreadPoster()
  const { qrcode_size: size, qrcode_position_x, qrcode_position_y } = poster
  const { naturalWidth: width, naturalHeight: height } = await loadPicture(poster.bg).catch(refuse)
  return composePicture({ width, height }, [
    { content: poster.bg, x: 0, y: 0, width, height },
    { content: poster.qrcode, x: qrcode_position_x, y: qrcode_position_y, width: size, height: size },
  ]).catch(refuse)
}

/** The invitation for the album: always the same layout, large enough to be scanned. */
export async function composeAlbumPoster(): Promise<Blob> {
  const { bg, qrcode } = await getSpreadPoster()
  return composePicture({ width: 200, height: 270, scale: 3 }, [
    { content: bg, x: 20, y: 0, width: 160, height: 280 },
    { content: qrcode, x: 55, y: 105, width: 90, height: 90 },
  ]).catch(refuse)
}

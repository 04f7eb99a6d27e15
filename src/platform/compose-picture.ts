import { downloadFile } from './files'

interface PictureLayer {
  content: string
  x: number
  y: number
  width: number
  height: number
}

/**
 * Rejects when there is no such picture, or when it doesn't arrive. It is downloaded first: a phone may read
 * pictures of any server that way, a browser those whose server allows it.
 */
export async function loadPicture(address: string): Promise<HTMLImageElement> {
  const url = URL.createObjectURL(await downloadFile(address))
  const picture = new Image()
  picture.src = url
  await picture.decode().finally(() => URL.revokeObjectURL(url))
  return picture
}

/** Draws pictures over one another, in the order given, on a white ground. */
export async function composePicture(
  { width, height, scale = 1 }: { width: number; height: number; scale?: number },
  layers: PictureLayer[],
): Promise<Blob> {
  const pictures = await Promise.all(layers.map(({ content }) => loadPicture(content)))
  const canvas = document.createElement('canvas')
  canvas.width = width * scale
  canvas.height = height * scale
  const context = canvas.getContext('2d')
  if (!context) throw new Error('composePicture:fail no canvas')
  context.scale(scale, scale)
  context.fillStyle = '#fff'
  context.fillRect(0, 0, width, height)
  for (const [place, picture] of pictures.entries()) {
    const layer = layers[place]
    if (layer) context.drawImage(picture, layer.x, layer.y, layer.width, layer.height)
  }
  return new Promise((resolve, reject) =>
    canvas.toBlob(
      blob => (blob ? resolve(blob) : reject(new Error('composePicture:fail export'))),
      'image/png',
    ),
  )
}

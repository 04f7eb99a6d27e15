import { withinTime } from './time-limit'

const LONGEST_LOAD = 30_000

interface PictureLayer {
  /** Address of a picture whose server lets the app read it */
  content: string
  x: number
  y: number
  width: number
  height: number
}

/** Rejects when there is no such picture, or when it doesn't arrive. */
export async function loadPicture(address: string): Promise<HTMLImageElement> {
  const picture = new Image()
  picture.crossOrigin = 'anonymous'
  picture.src = address
  await withinTime(LONGEST_LOAD, () => picture.decode())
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

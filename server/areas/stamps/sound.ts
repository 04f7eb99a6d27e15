const RATE = 8000
const SECONDS = 0.25
const HEADER = 44

/** A dull thump, as a stamp makes it on a table: one falling tone in a WAV file of eight bits. */
export function stampSound(): Uint8Array<ArrayBuffer> {
  const length = RATE * SECONDS
  const file = new DataView(new ArrayBuffer(HEADER + length))
  const text = (at: number, letters: string) =>
    [...letters].forEach((letter, place) => {
      file.setUint8(at + place, letter.charCodeAt(0))
    })
  text(0, 'RIFF')
  file.setUint32(4, HEADER - 8 + length, true)
  text(8, 'WAVEfmt ')
  file.setUint32(16, 16, true)
  file.setUint16(20, 1, true)
  file.setUint16(22, 1, true)
  file.setUint32(24, RATE, true)
  file.setUint32(28, RATE, true)
  file.setUint16(32, 1, true)
  file.setUint16(34, 8, true)
  text(36, 'data')
  file.setUint32(40, length, true)
  for (let sample = 0; sample < length; sample++) {
    const time = sample / RATE
    const tone = Math.sin(2 * Math.PI * (150 - 200 * time) * time) * Math.exp(-18 * time)
    file.setUint8(HEADER + sample, 128 + Math.round(110 * tone))
  }
  return new Uint8Array(file.buffer)
}

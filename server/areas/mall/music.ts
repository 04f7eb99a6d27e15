const RATE = 8000
const BEAT = 0.3
/** Semitones above a'; a rest where there is none */
const TUNE = [0, 3, 5, 7, null, 5, 3, null, 0, 3, 5, 10, null, 7, 5, null, 7, 10, 12, 10, 7, 5, 3, null]
const HEADER = 44

/** A quiet tune of plucked notes, as a WAV file. */
export function chainMusic(): Buffer {
  const length = Math.round(TUNE.length * BEAT * RATE)
  const file = Buffer.alloc(HEADER + length, 128)
  file.write('RIFF', 0)
  file.writeUInt32LE(HEADER - 8 + length, 4)
  file.write('WAVEfmt ', 8)
  file.writeUInt32LE(16, 16)
  // Plain samples, one channel, one byte each
  file.writeUInt16LE(1, 20)
  file.writeUInt16LE(1, 22)
  file.writeUInt32LE(RATE, 24)
  file.writeUInt32LE(RATE, 28)
  file.writeUInt16LE(1, 32)
  file.writeUInt16LE(8, 34)
  file.write('data', 36)
  file.writeUInt32LE(length, 40)
  for (let place = 0; place < length; place++) {
    const time = place / RATE
    const note = TUNE[Math.floor(time / BEAT)]
    if (note === null || note === undefined) continue
    const loudness = 40 * Math.exp((-5 * (time % BEAT)) / BEAT)
    file[HEADER + place] = 128 + loudness * Math.sin(2 * Math.PI * 440 * 2 ** (note / 12) * time)
  }
  return file
}

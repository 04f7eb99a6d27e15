import { svg } from '../../kit/pictures/art'

// The smallest QR code: 21 modules a side, up to 41 digits, error correction level L, mask 0.

const SIZE = 21
const DATA_BYTES = 19
const CHECK_BYTES = 7
const FORMAT = 0b111011111000100

const bitsOf = (value: number, length: number) => value.toString(2).padStart(length, '0')

function dataBytes(digits: string): number[] {
  const groups = digits.match(/\d{1,3}/g) ?? []
  const bits = [
    bitsOf(1, 4),
    bitsOf(digits.length, 10),
    ...groups.map(group => bitsOf(Number(group), [0, 4, 7, 10][group.length] ?? 0)),
    '0000',
  ].join('')
  const bytes = (bits.slice(0, DATA_BYTES * 8).match(/.{1,8}/g) ?? []).map(byte =>
    Number.parseInt(byte.padEnd(8, '0'), 2),
  )
  while (bytes.length < DATA_BYTES) bytes.push(0xec, 0x11)
  return bytes.slice(0, DATA_BYTES)
}

/** In the field of 256 elements that QR codes count in */
function multiply(a: number, b: number): number {
  let product = 0
  for (let bit = 7; bit >= 0; bit--) {
    product = (product << 1) ^ ((product >> 7) * 0x11d)
    if ((b >> bit) & 1) product ^= a
  }
  return product
}

function checkBytes(data: number[]): number[] {
  let divisor = [1]
  for (let power = 0, root = 1; power < CHECK_BYTES; power++, root = multiply(root, 2)) {
    const factor = root
    divisor = [...divisor, 0].map((value, place) => value ^ multiply(divisor[place - 1] ?? 0, factor))
  }
  const rest = [...data, ...new Array<number>(CHECK_BYTES).fill(0)]
  for (let place = 0; place < data.length; place++) {
    const lead = rest[place] ?? 0
    divisor.forEach((value, offset) => {
      rest[place + offset] = (rest[place + offset] ?? 0) ^ multiply(value, lead)
    })
  }
  return rest.slice(data.length)
}

/** The modules that are the same in every code; undefined where the data go. */
function fixedModule(x: number, y: number): boolean | undefined {
  const corner = [
    [3, 3],
    [SIZE - 4, 3],
    [3, SIZE - 4],
  ].find(([left = 0, top = 0]) => Math.abs(x - left) <= 4 && Math.abs(y - top) <= 4)
  if (corner) {
    const distance = Math.max(Math.abs(x - (corner[0] ?? 0)), Math.abs(y - (corner[1] ?? 0)))
    return distance !== 2 && distance !== 4
  }
  if (x === 6 || y === 6) return (x + y) % 2 === 0
  return undefined
}

function formatModules(): [x: number, y: number, dark: boolean][] {
  const isDark = (bit: number) => ((FORMAT >> bit) & 1) === 1
  const around = [0, 1, 2, 3, 4, 5, 7, 8].map((y, bit) => [8, y, isDark(bit)] as const)
  const left = [7, 5, 4, 3, 2, 1, 0].map((x, place) => [x, 8, isDark(place + 8)] as const)
  const right = Array.from({ length: 8 }, (_, bit) => [SIZE - 1 - bit, 8, isDark(bit)] as const)
  const below = Array.from({ length: 7 }, (_, place) => [8, SIZE - 7 + place, isDark(place + 8)] as const)
  return [...around, ...left, ...right, ...below, [8, SIZE - 8, true] as const].map(([x, y, dark]) => [
    x,
    y,
    dark,
  ])
}

export function qrCode(digits: string): string {
  const dark = new Map<string, boolean>()
  for (const [x, y, value] of formatModules()) dark.set(`${x},${y}`, value)
  const data = dataBytes(digits)
  const bits = [...data, ...checkBytes(data)].map(byte => bitsOf(byte, 8)).join('')
  let next = 0
  // Two columns at a time from the right, upwards and downwards in turn.
  for (const [turn, right] of [20, 18, 16, 14, 12, 10, 8, 5, 3, 1].entries())
    for (let step = 0; step < SIZE; step++)
      for (const x of [right, right - 1]) {
        const y = turn % 2 ? step : SIZE - 1 - step
        if (fixedModule(x, y) !== undefined || dark.has(`${x},${y}`)) continue
        dark.set(`${x},${y}`, (bits[next++] === '1') !== ((x + y) % 2 === 0))
      }

  const modules = Array.from({ length: SIZE * SIZE }, (_, place) => [place % SIZE, Math.floor(place / SIZE)])
  const path = modules
    .filter(([x = 0, y = 0]) => dark.get(`${x},${y}`) ?? fixedModule(x, y))
    .map(([x = 0, y = 0]) => `M${x + 4} ${y + 4}h1v1h-1z`)
    .join('')
  const side = SIZE + 8
  return svg(
    side,
    side,
    `<path d="M0 0h${side}v${side}H0z" fill="#fff"/><path d="${path}" shape-rendering="crispEdges"/>`,
  )
}

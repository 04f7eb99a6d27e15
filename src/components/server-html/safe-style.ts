import { rpxToCalc } from '@/utils/rpx'

// What text, pictures and tables need. Nothing that lifts a block out of its place or fetches anything.
const SIDES = ['top', 'right', 'bottom', 'left']
const PROPERTIES = new Set([
  ...['color', 'background', 'background-color', 'display', 'float', 'clear', 'vertical-align', 'opacity'],
  ...['font-size', 'font-weight', 'font-style', 'line-height', 'letter-spacing', 'text-align', 'text-indent'],
  ...['text-decoration', 'text-decoration-line', 'text-transform', 'white-space', 'word-break'],
  ...['overflow-wrap', 'word-wrap', 'width', 'min-width', 'max-width', 'height', 'min-height', 'max-height'],
  ...['object-fit', 'box-sizing', 'list-style', 'list-style-type', 'table-layout', 'border-collapse'],
  ...['border-spacing', 'border', 'border-color', 'border-style', 'border-width', 'border-radius'],
  ...['margin', 'padding', 'border'].flatMap(name => SIDES.map(side => `${name}-${side}`)),
  ...['flex', 'flex-direction', 'flex-wrap', 'align-items', 'justify-content', 'gap', 'margin', 'padding'],
])
const COLOUR = /\b(?:rgb|hsl)a?\([\d\s.,%/]*\)/gi
const PLAIN = /^[\w\s#%.,!-]*$/
const NEGATIVE = /(?:^|[\s,])-/

const isPlain = (value: string) => {
  const words = value.replace(COLOUR, '')
  return PLAIN.test(words) && !NEGATIVE.test(words)
}

/** Keeps the harmless declarations of a style text; those with addresses, quotes or calculations go. */
export function safeStyle(style: string): string {
  const declarations = style.split(';').flatMap(declaration => {
    const colon = declaration.indexOf(':')
    const name = declaration.slice(0, colon).trim().toLowerCase()
    const value = declaration.slice(colon + 1).trim()
    return PROPERTIES.has(name) && value && isPlain(value) ? [`${name}:${value}`] : []
  })
  return rpxToCalc(declarations.join(';'))
}

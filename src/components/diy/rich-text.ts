const PICTURE_STYLE = /(<img\b[^>]*?)\sstyle=(?:"[^"]*"|'[^']*')/gi

const CLOSED_BREAK = /<br[^>]*\/>/gi

const withoutWidth = (style: string) => style.replace(/width:[^;"]*;?/gi, 'max-width:100%;')

/**
 * The text as it was written for wider screens: its pictures and the blocks around them lose their own widths.
 * Closed line breaks are left out.
 */
export const fillWidth = (html = '') =>
  html
    .replace(PICTURE_STYLE, '$1')
    .replace(/\sstyle="[^"]*"/gi, withoutWidth)
    .replace(CLOSED_BREAK, '')

const PICTURE_STYLE = 'max-width:100%;height:auto;display:block;margin-top:0;margin-bottom:0;width:100%;'

const withoutSize = (picture: string) =>
  picture
    .replace(/style="[^"]*"|style='[^']*'/gi, '')
    .replace(/(?:width|height)="[^"]+"|(?:width|height)='[^']+'/gi, '')

/** Merchants write goods details for wide screens: here pictures fill the width, and nothing is wider. */
export const fitToWidth = (html = '') =>
  html
    .replace(/<img[^>]*>/gi, withoutSize)
    .replace(/style="[^"]+"/gi, style => style.replace(/width:[^;]+;/gi, 'max-width:100%;'))
    .replace(/<br[^>]*\/>/gi, '')
    .replace(/<img/gi, `<img style="${PICTURE_STYLE}"`)

/*
 * Draws a captcha text as an SVG data URL. Turn and colour come from hashes of the text, so the
 * same text gives the same picture.
 */
import { hash } from '../../kit/pictures/icons'

/** The letters of a picture code, each a little off its line. */
export function captchaPicture(text: string): string {
  const letters = [...text].map((letter, place) => {
    const turn = (hash(`${text}${place}`) % 40) - 20
    // Four letters land at 22, 47, 72 and 97, which fits the picture's width of 120; a longer text
    // would run out of it.
    const x = 22 + place * 25
    return `<text x="${x}" y="30" transform="rotate(${turn} ${x} 24)" fill="hsl(${hash(text + letter) % 360} 60% 38%)">${letter}</text>`
  })
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="120" height="44" viewBox="0 0 120 44"><rect width="120" height="44" rx="6" fill="#f4f1ea"/><path d="M4 30Q34 6 62 26T116 14" fill="none" stroke="#b9ad97" stroke-width="2"/><g font-family="Georgia,serif" font-size="25" font-weight="700" text-anchor="middle">${letters.join('')}</g></svg>`
  return `data:image/svg+xml;base64,${btoa(svg)}`
}

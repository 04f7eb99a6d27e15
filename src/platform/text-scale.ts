/**
 * Android's web view enlarges every text by the system's text size, and leaves the boxes as they are. What
 * has to know its height before it is drawn grows by the same factor: here in px, in styles by --text-scale.
 */
let scale = 1

/** The system starts the app anew when its text size changes. */
export function measureTextScale() {
  const line = document.createElement('div')
  line.style.cssText = 'position:fixed;visibility:hidden;font-size:50px;line-height:100px'
  line.textContent = '字'
  document.body.append(line)
  scale = line.offsetHeight / 100 || 1
  line.remove()
  document.documentElement.style.setProperty('--text-scale', String(scale))
}

export const textScale = () => scale
/** A height for text, in px */
export const withText = (px: number) => Math.round(px * scale)

import type { Directive } from 'vue'

function name(element: HTMLElement, names: Record<string, string>) {
  for (const [part, label] of Object.entries(names))
    element.querySelector(part)?.setAttribute('aria-label', label)
}

/** Of the stars that a user gives */
export const STAR_NAMES = Object.fromEntries(
  [1, 2, 3, 4, 5].map(count => [`[aria-posinset="${count}"]`, `${count}星`]),
)

/** Names the parts of a control, by selector, for screen readers: Vant leaves them without names. */
export const vNames: Directive<HTMLElement, Record<string, string>> = {
  mounted: (element, { value }) => name(element, value),
  updated: (element, { value }) => name(element, value),
}

import type { Directive } from 'vue'

function name(element: HTMLElement, names: Record<string, string>) {
  for (const [part, label] of Object.entries(names))
    element.querySelector(part)?.setAttribute('aria-label', label)
}

/** Names the parts of a control, by selector, for screen readers: Vant leaves them without names. */
export const vNames: Directive<HTMLElement, Record<string, string>> = {
  mounted: (element, { value }) => name(element, value),
  updated: (element, { value }) => name(element, value),
}

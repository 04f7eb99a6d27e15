import type { Component } from 'vue'

// Every page's code with all it consists of is a long list: it has a file of its own, which the start does without.
const files = import.meta.glob<Component>(['/src/packages/**/*.vue', '!**/components/**'], {
  import: 'default',
})
// The widgets' gallery is for those who build the app: no release has it.
const gallery = import.meta.env.DEV
  ? import.meta.glob<Component>('/src/gallery/*.vue', { import: 'default' })
  : {}

export const pageFile = (path: string) => files[`/src/packages/${path}.vue`] ?? gallery[`/src/${path}.vue`]

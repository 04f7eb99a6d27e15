/*
 * Mounts the slider outside any page and checks that the element with the slider role carries the
 * title as its accessible label.
 */
import { expect, it } from 'vitest'
import { createApp } from 'vue'
import WeightSlider from './WeightSlider.vue'

it('names what a screen reader moves', () => {
  const root = document.createElement('div')
  const app = createApp(WeightSlider, { title: '物品重量', max: 20, modelValue: 5 })
  app.mount(root)
  expect(root.querySelector('[role=slider]')?.getAttribute('aria-label')).toBe('物品重量')
  app.unmount()
})

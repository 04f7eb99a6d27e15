/*
 * Mounts the real component in a detached element, taps one of its buttons and compares the events
 * it sends.
 */
import { expect, it } from 'vitest'
import { createApp, h } from 'vue'
import CardSwitch from './CardSwitch.vue'

// A new choice sends three events in this order; a tap on the tab already chosen sends none.
it.each([
  ['another tab', ['A', 'B', 'C'], 1, 2, ['value 2', 'change 2', 'express {"index":2,"item":"C"}']],
  ['the chosen tab', ['A', 'B', 'C'], 1, 1, []],
  ['the only tab', ['A'], 0, 0, []],
])('reports a tap on %s', (_, navData, modelValue, tapped, expected) => {
  // One list for all three listeners, so that their order is tested as well.
  const heard: string[] = []
  const root = document.createElement('div')
  const app = createApp({
    render: () =>
      h(CardSwitch, {
        navData,
        modelValue,
        'onUpdate:modelValue': (index: number) => heard.push(`value ${index}`),
        onChange: (index: number) => heard.push(`change ${index}`),
        onChangeexpress: (choice: object) => heard.push(`express ${JSON.stringify(choice)}`),
      }),
  })
  app.mount(root)
  root.querySelectorAll('button')[tapped]?.click()
  expect(heard).toEqual(expected)
  app.unmount()
})

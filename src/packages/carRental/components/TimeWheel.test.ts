/*
 * Mounts the wheel with a time it doesn't offer: 22:00, later than the last slot, must stay, while
 * 08:00, before the first, must move to 09:00.
 */
import { expect, it } from 'vitest'
import { createApp, h, nextTick, ref } from 'vue'
import TimeWheel from './TimeWheel.vue'

it.each([
  ['past the last that is offered', '22:00', '22:00'],
  ['that has gone by', '08:00', '09:00'],
])('opening the wheel with a time %s', async (_, chosen, kept) => {
  const time = ref(chosen)
  const app = createApp(() =>
    h(TimeWheel, {
      label: '还车时间',
      times: ['09:00', '10:00', '21:00'],
      turning: false,
      modelValue: time.value,
      'onUpdate:modelValue': next => {
        // Writes the emitted time back, as `v-model` would.
        time.value = next
      },
    }),
  )
  app.mount(document.createElement('div'))
  await nextTick()
  expect(time.value).toBe(kept)
  app.unmount()
})

import { createApp, h, ref } from 'vue'
import SandboxSheet from './SandboxSheet.vue'
import type { SandboxAnswer, SandboxRequest } from './sandbox'

export function openSandboxSheet(request: SandboxRequest): Promise<SandboxAnswer> {
  return new Promise(resolve => {
    const host = document.body.appendChild(document.createElement('div'))
    const show = ref(true)
    const app = createApp(() =>
      h(SandboxSheet, {
        ...request,
        show: show.value,
        onAnswer: (answer: SandboxAnswer) => {
          show.value = false
          resolve(answer)
        },
        onClosed: () => {
          app.unmount()
          host.remove()
        },
      }),
    )
    app.mount(host)
  })
}

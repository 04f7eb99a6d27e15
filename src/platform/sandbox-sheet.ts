/*
 * Shows one request in a sheet that has a Vue app and host element of its own, and hands the
 * answer to the waiting promise.
 */
import { createApp, h, ref } from 'vue'
import SandboxSheet from './SandboxSheet.vue'
import type { SandboxReply, SandboxRequest } from './sandbox'

export function openSandboxSheet(request: SandboxRequest): Promise<SandboxReply> {
  return new Promise(resolve => {
    const host = document.body.appendChild(document.createElement('div'))
    const show = ref(true)
    const app = createApp(() =>
      h(SandboxSheet, {
        ...request,
        show: show.value,
        onAnswer: (reply: SandboxReply) => {
          // Answering only hides the sheet; app and host stay until it reports that it has closed.
          show.value = false
          resolve(reply)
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

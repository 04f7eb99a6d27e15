import { Capacitor } from '@capacitor/core'

export async function writeClipboard(text: string) {
  // At once: Safari allows it only within the tap.
  if (!Capacitor.isNativePlatform()) return navigator.clipboard.writeText(text)
  const { Clipboard } = await import('@capacitor/clipboard')
  await Clipboard.write({ string: text })
}

/** A browser would ask the user whether the page may read it: only where that is answered. */
async function mayRead() {
  if (Capacitor.isNativePlatform()) return true
  // The DOM types do not know this name yet.
  const { state } = await navigator.permissions.query({ name: 'clipboard-read' as PermissionName })
  return state === 'granted'
}

export async function readClipboard() {
  if (!(await mayRead())) return ''
  const { Clipboard } = await import('@capacitor/clipboard')
  return (await Clipboard.read()).value
}

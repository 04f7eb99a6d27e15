import { Capacitor } from '@capacitor/core'
import { askSandboxText, hasSandbox } from './sandbox'

/** A phone brings a scanner of its own, which covers the whole screen. */
export const hasScanner = () => Capacitor.isNativePlatform()

/** The text of a scanned code; rejects when the user closes the scanner. */
export async function scanCode(): Promise<string> {
  const text = hasSandbox()
    ? await askSandboxText({ title: '扫码', detail: '输入码里的文字' })
    : await scanWithCamera()
  if (!text) throw new Error('scanCode:fail cancel')
  return text
}

async function scanWithCamera() {
  const { CapacitorBarcodeScanner, CapacitorBarcodeScannerTypeHint } = await import(
    '@capacitor/barcode-scanner'
  )
  const { ScanResult } = await CapacitorBarcodeScanner.scanBarcode({
    hint: CapacitorBarcodeScannerTypeHint.ALL,
    scanInstructions: '将二维码或条码放入框内',
  })
  return ScanResult
}

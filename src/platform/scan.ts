/** The text of a scanned code; rejects when the user closes the scanner. */
export async function scanCode(): Promise<string> {
  const { CapacitorBarcodeScanner, CapacitorBarcodeScannerTypeHint } = await import(
    '@capacitor/barcode-scanner'
  )
  const { ScanResult } = await CapacitorBarcodeScanner.scanBarcode({
    hint: CapacitorBarcodeScannerTypeHint.ALL,
    scanInstructions: '将二维码或条码放入框内',
  })
  if (!ScanResult) throw new Error('scanCode:fail cancel')
  return ScanResult
}

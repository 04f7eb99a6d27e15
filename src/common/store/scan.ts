interface ScannedText {
  sid: string
  /** The code of a table. */
  code: string
  /** The way back leads to the chain's home. */
  isScan: boolean
}

/** What the text of a scanned code says about the store. */
export function readScan(text: string): ScannedText {
  const read = (name: string) => new RegExp(`(?:^|\\W)${name}=([^&]*)`).exec(text)?.[1] ?? ''
  // Some codes call it "qrcode".
  const code = read('code') || (/code=([^&]*)/.exec(text)?.[1] ?? '')
  return {
    sid: /(?:^|\W)sid=(\d+)/.exec(text)?.[1] ?? '',
    code,
    isScan: read('from') === 'scan' || Boolean(code || read('table_id')),
  }
}

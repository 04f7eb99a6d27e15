/** A web page in the phone's own browser, over the app; resolves when the user has closed it. */
export async function openBrowser(url: string) {
  const { Browser } = await import('@capacitor/browser')
  let handleClosed = () => {}
  const closed = new Promise<void>(resolve => {
    handleClosed = resolve
  })
  const listener = await Browser.addListener('browserFinished', handleClosed)
  try {
    await Browser.open({ url, toolbarColor: '#FFFFFF' })
    await closed
  } finally {
    listener.remove()
  }
}

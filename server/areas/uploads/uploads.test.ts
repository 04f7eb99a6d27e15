/*
 * Posts files to the upload route of an in-process platform and checks the answers. Both tests
 * share one platform, and the first reads its picture back through the uri it was given.
 */
import { describe, expect, it } from 'vitest'
import { createPlatform } from '../../app'

describe('uploads', () => {
  const platform = createPlatform()
  const upload = (file: File) => {
    const body = new FormData()
    body.append('file', file)
    // No content type is set by hand: the form body brings its own, with the boundary the parser
    // needs.
    return platform.app.request('/api/upload/image', { method: 'POST', body })
  }

  it('serves a picture under the address it answers', async () => {
    const { data } = await (
      await upload(new File([new Uint8Array([1, 2, 3])], 'a.png', { type: 'image/png' }))
    ).json()
    const served = await platform.app.request(data.uri)
    expect(served.headers.get('content-type')).toBe('image/png')
    expect(new Uint8Array(await served.arrayBuffer())).toEqual(new Uint8Array([1, 2, 3]))
  })

  it('refuses what a browser would run', async () => {
    const answer = await upload(new File(['<script></script>'], 'a.html', { type: 'text/html' }))
    expect((await answer.json()).code).toBe(0)
  })
})

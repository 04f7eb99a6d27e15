/*
 * Takes in pictures and videos by form post and serves them again from memory. The post handler
 * checks the token, the file, its type and its size in that order, then stores the bytes under a
 * random path. The get handler looks that same path up in the platform's map.
 */
import type { Hono } from 'hono'
import { Refusal } from '../../kit/api'
import type { Area } from '../../kit/area'
import { type Platform, part } from '../../kit/platform'
import { userByToken } from '../../kit/users'

interface Upload {
  type: string
  content: Uint8Array<ArrayBuffer>
}
const uploads = part(() => new Map<string, Upload>())

/**
 * 20,971,520 bytes; a file of exactly this size still passes.
 */
const LARGEST = 20 * 1024 * 1024
/** What browsers show without running it. */
const TYPES: Record<string, string> = {
  'image/jpeg': 'jpg',
  'image/png': 'png',
  'image/webp': 'webp',
  'image/gif': 'gif',
  'image/heic': 'heic',
  'video/mp4': 'mp4',
  'video/quicktime': 'mov',
}

function uploadPages(app: Hono, platform: Platform) {
  app.post('/api/upload/image', async context => {
    const token = context.req.header('token')
    // A request without a token goes on; a token that matches no user is refused.
    if (token && !userByToken(platform, token)) throw new Refusal('登录超时，请重新登录')
    const { file } = await context.req.parseBody()
    if (!(file instanceof File) || !file.size) throw new Refusal('请选择要上传的文件')
    const extension = TYPES[file.type]
    if (!extension) throw new Refusal('不支持的文件格式')
    if (file.size > LARGEST) throw new Refusal('文件过大，请重新选择')

    const uri = `/uploads/${crypto.randomUUID()}.${extension}`
    uploads(platform).set(uri, { type: file.type, content: new Uint8Array(await file.arrayBuffer()) })
    return context.json({ code: 1, msg: '上传成功', data: { uri, url: new URL(uri, context.req.url).href } })
  })

  app.get('/uploads/:name', context => {
    // The keys are whole paths, "/uploads/" included, so the request path is looked up as it
    // stands.
    const upload = uploads(platform).get(context.req.path)
    if (!upload) return context.notFound()
    return context.body(upload.content, 200, {
      'Content-Type': upload.type,
      'X-Content-Type-Options': 'nosniff',
    })
  })
}

export const uploadsArea: Area = { web: uploadPages }

/*
 * Serves two small static pages, customer service and the merchant app download, as plain web
 * routes beside the API calls. Both share one HTML shell, which shows the title in the tab and as
 * the heading. The body is markup and goes in as it stands, so it has to be complete HTML.
 */
import type { Context, Hono } from 'hono'

/** What the app opens in its web page: in a real deployment these pages live elsewhere. */
const webPage = (context: Context, title: string, body: string) =>
  context.html(`<!doctype html>
<html lang="zh-Hans">
  <meta charset="utf-8" />
  <meta name="viewport" content="width=device-width, initial-scale=1" />
  <title>${title}</title>
  <style>
    body { margin: 0; padding: 64px 24px; font: 16px/1.7 system-ui, sans-serif; text-align: center; color: #151515 }
    img { width: 96px }
    a { display: inline-block; margin-top: 24px; padding: 12px 32px; border-radius: 24px; background: #ffca28; color: #080808; text-decoration: none }
  </style>
  <img src="/static/brand/logo.svg" alt="" />
  <h1>${title}</h1>
  ${body}
</html>`)

/**
 * Registers the routes on the Hono app itself, which is why the area passes this function as its
 * web part.
 */
export function servicePage(app: Hono) {
  app.get('/api/service', context =>
    webPage(
      context,
      '在线客服',
      '<p>每天 08:00 - 24:00，通常一分钟内回复。</p><a href="tel:0327881818">拨打 03-2788 1818</a>',
    ),
  )
  app.get('/api/merchant-app', context =>
    webPage(context, '商户端下载', '<p>商户端 App 支持 iOS 与 Android，请在应用商店搜索安装。</p>'),
  )
}

import type { Hono } from 'hono'

/** What the app opens in its web page: the customer-service chat of a real deployment lives elsewhere. */
export function pageRoutes(app: Hono) {
  app.get('/api/service', context =>
    context.html(`<!doctype html>
<html lang="zh-Hans">
  <meta charset="utf-8" />
  <meta name="viewport" content="width=device-width, initial-scale=1" />
  <title>在线客服</title>
  <style>
    body { margin: 0; padding: 64px 24px; font: 16px/1.7 system-ui, sans-serif; text-align: center; color: #151515 }
    img { width: 96px }
    a { display: inline-block; margin-top: 24px; padding: 12px 32px; border-radius: 24px; background: #ffca28; color: #080808; text-decoration: none }
  </style>
  <img src="/static/brand/logo.svg" alt="" />
  <h1>在线客服</h1>
  <p>每天 08:00 - 24:00，通常一分钟内回复。</p>
  <a href="tel:0327881818">拨打 03-2788 1818</a>
</html>`),
  )
}

import DOMPurify from 'dompurify'

const LENGTH = /(-?[\d.]+)rpx\b/g

/** Links and pictures of the web only; style text keeps lengths in layout units working. */
export function sanitize(html: string): string {
  const clean = DOMPurify.sanitize(html, {
    USE_PROFILES: { html: true },
    FORBID_TAGS: ['style', 'form', 'input', 'button', 'textarea', 'select'],
    ALLOWED_URI_REGEXP: /^(?:https?:|tel:|mailto:|data:image\/(?:png|jpe?g|gif|webp);|\/|#)/i,
  })
  return clean.replace(LENGTH, 'calc($1 * var(--rpx))')
}

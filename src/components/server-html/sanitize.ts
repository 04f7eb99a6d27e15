import DOMPurify from 'dompurify'
import { rpxToCalc } from '@/utils/rpx'

/** Links and pictures of the web only; style text keeps lengths in layout units working. */
export function sanitize(html: string): string {
  const clean = DOMPurify.sanitize(html, {
    USE_PROFILES: { html: true },
    FORBID_TAGS: ['style', 'form', 'input', 'button', 'textarea', 'select'],
    ALLOWED_URI_REGEXP: /^(?:https?:|tel:|mailto:|data:image\/(?:png|jpe?g|gif|webp);|\/|#)/i,
  })
  return rpxToCalc(clean)
}

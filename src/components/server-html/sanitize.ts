import DOMPurify from 'dompurify'
import { safeStyle } from './safe-style'

DOMPurify.addHook('uponSanitizeAttribute', (_, attribute) => {
  if (attribute.attrName !== 'style') return
  attribute.attrValue = safeStyle(attribute.attrValue)
  if (!attribute.attrValue) attribute.keepAttr = false
})

// Without words for a picture, screen readers would read out its address.
DOMPurify.addHook('afterSanitizeAttributes', element => {
  if (element.nodeName === 'IMG' && !element.hasAttribute('alt')) element.setAttribute('alt', '')
})

/** Links and pictures of the web only, in harmless styles; the app's own classes stay out of reach. */
export const sanitize = (html: string): string =>
  DOMPurify.sanitize(html, {
    USE_PROFILES: { html: true },
    FORBID_TAGS: [
      ...['style', 'form', 'input', 'button', 'textarea', 'select'],
      // Image maps lead away past the link handling; dialogs float.
      ...['map', 'area', 'dialog'],
    ],
    FORBID_ATTR: ['class', 'id', 'popover'],
    ALLOWED_URI_REGEXP: /^(?:https?:|tel:|mailto:|data:image\/(?:png|jpe?g|gif|webp);|\/|#)/i,
  })

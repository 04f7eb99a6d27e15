const THUMBNAIL = '?imageMogr2/thumbnail/'

/** The full-size picture behind a list's thumbnail. */
export const removeThumbnail = (address = '') => address.split(THUMBNAIL)[0] ?? ''

/**
 * Holds one fixed Chinese sentence about sensible eating.
 */
export const MOTTO = '合理饮食，不是改变你的生活，而是方式你的美好生活被改变'

import { staticUrl } from '@/config'
import { navPage, pageUrl } from '@/utils/route'

const GUIDE = `${staticUrl}api/images/20250815/images_175524241987128.png`

/** How an eSIM is installed, step by step. */
export const openEsimGuide = () =>
  navPage(pageUrl('/tngRecharge/notice', { title: 'eSIM使用流程', img: GUIDE }))

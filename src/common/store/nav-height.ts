import { textScale } from '@/platform/text-scale'

/** Beside larger text the search stands below the tabs. */
export const navHeight = () => (textScale() > 1.15 ? 92 : 48)

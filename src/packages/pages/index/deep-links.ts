import { readScan } from '@/common/store/scan'
/** The table code in the text of a scanned code; empty when it holds none. */
export const tableCodeOf = (q = '') => readScan(q).code

interface Invitations {
  /** Who invited the user to the app */
  promoter?: string
  /** Whose discount card the user visits */
  member?: string
}

export function invitationsOf(scene = ''): Invitations {
  const invitations: Invitations = {}
  for (const part of scene.split('&')) {
    const value = part.split(':')[1]
    if (!value) continue
    if (part.includes('spread')) invitations.promoter = value
    if (part.includes('discount_card_member_id')) invitations.member = value
  }
  return invitations
}

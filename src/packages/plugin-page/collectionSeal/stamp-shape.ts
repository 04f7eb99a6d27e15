interface Contact {
  clientX: number
  clientY: number
}

const distance = (a: Contact, b: Contact) => Math.hypot(a.clientX - b.clientX, a.clientY - b.clientY)

/** A stamp stands on three or four contacts; fewer are fingers. */
export const isStamp = ({ length }: ArrayLike<unknown>) => length === 3 || length === 4

/** What merchants' stamps are told apart by: the way around their contacts, taken from left to right. */
export function measureStamp(contacts: readonly Contact[]) {
  const points = contacts.toSorted((a, b) => a.clientX - b.clientX)
  const sides = points.map((point, place) => distance(point, points[(place + 1) % points.length] ?? point))
  return Math.trunc(sides.reduce((sum, side) => sum + side, 0))
}

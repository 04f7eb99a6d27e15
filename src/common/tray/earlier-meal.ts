/**
 * The user comes to pay an earlier meal: the order page shows that one first, though another may be under
 * way. Its address is the same for both.
 */
let isWanted = false

export const wantEarlierMeal = () => {
  isWanted = true
}
/** Counts once. */
export function takeEarlierMeal() {
  const wasWanted = isWanted
  isWanted = false
  return wasWanted
}

/** Proportions of the pictures seen so far: drawn again, they take their room at once. */
export const ratios = new Map<string, number>()

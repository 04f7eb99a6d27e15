/** The address that has come to the list since it was last seen; servers list it anywhere. */
export const addedAddress = <T extends { id: number }>(before: readonly T[], now: readonly T[]) =>
  now
    .filter(({ id }) => !before.some(known => known.id === id))
    // An earlier list may have missed others too: the last one saved has the highest id.
    .reduce<T | undefined>((newest, row) => (newest && newest.id > row.id ? newest : row), undefined)

/** Scrolls the lists below `root` (positioned elements) so that each one's pressed row stands in the middle. */
export function centerPressed(root: HTMLElement | null) {
  for (const row of root?.querySelectorAll<HTMLElement>('[aria-pressed="true"]') ?? []) {
    const list = row.offsetParent
    list?.scrollTo(
      row.offsetLeft - (list.clientWidth - row.offsetWidth) / 2,
      row.offsetTop - (list.clientHeight - row.offsetHeight) / 2,
    )
  }
}

interface LetterGroup<T> {
  letter: string
  items: T[]
}

const LETTERS = [...'ABCDEFGHIJKLMNOPQRSTUVWXYZ']

/**
 * Groups under "A" to "Z" by the first character of `initialOf`; what begins with anything else stands
 * under "#": signs first, then digits, then the rest. Within a group the order stays.
 */
export function groupByLetter<T>(items: readonly T[], initialOf: (item: T) => string): LetterGroup<T>[] {
  const buckets = new Map<string, T[]>(['#', ...'0123456789'].map(key => [key, []]))
  const groups = new Map<string, T[]>(LETTERS.map(letter => [letter, []]))
  for (const item of items) {
    const key = initialOf(item).trim().charAt(0)
    const group = groups.get(key) ?? buckets.get(key) ?? []
    group.push(item)
    if (!groups.has(key)) buckets.set(key, group)
  }
  return [...groups, ['#', [...buckets.values()].flat()] as const]
    .map(([letter, group]) => ({ letter, items: group }))
    .filter(group => group.items.length > 0)
}

// The first character of each initial in the order of pinyin; no reading begins with I, U or V.
const FIRSTS = [...'阿八嚓哒妸发旮哈丌咔垃妈拏噢妑七呥仨他屲夕丫帀']
const INITIALS = 'ABCDEFGHJKLMNOPQRSTWXYZ'
const { compare } = new Intl.Collator('zh-Hans-CN-u-co-pinyin')

/** The capital under which a name is found: of its first character's pinyin, or the letter itself. */
export function pinyinInitial(name: string): string {
  const first = name.trim().charAt(0).normalize('NFKC')
  if (!/\p{Script=Han}/u.test(first)) return first.toUpperCase()
  return INITIALS.charAt(FIRSTS.findLastIndex(boundary => compare(boundary, first) <= 0)) || '#'
}

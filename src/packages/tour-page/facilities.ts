/**
 * Reads a JSON text of facilities into lists and a line about the rooms, falling back to an empty
 * record when the text can't be used. Lists and headings are matched by place, so the order of
 * GROUPS matters: 'one' goes under 服务, and the lists from 'four' on appear in `all` alone.
 */
const GROUPS = ['one', 'two', 'three', 'four', 'five', 'six', 'seven', 'eight']
const TITLES = ['服务', '基础设施', '卫浴设施']

const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null

function parse(text: string): Record<string, unknown> {
  try {
    // JSON.parse throws on an empty text, so that is read as an empty record without a warning.
    const value: unknown = JSON.parse(text || '{}')
    return isRecord(value) ? value : {}
  } catch (error) {
    console.warn('[tour]设施格式错误', error)
    return {}
  }
}

/** A villa's facilities from their JSON: those with a heading, all of them, and its rooms in a line. */
export function readFacilities(text: string) {
  const record = parse(text)
  const lists = GROUPS.map(group => {
    const entries = record[group]
    return Array.isArray(entries) ? entries.map(String) : []
  })
  const nine = isRecord(record.nine) ? record.nine : undefined
  const count = (name: string) => Number(nine?.[name] ?? 0)
  return {
    groups: TITLES.map((title, place) => ({ title, entries: lists[place] ?? [] })).filter(
      ({ entries }) => entries.length,
    ),
    all: lists.flat(),
    rooms:
      nine &&
      `${count('room_num')}卧${count('livingRoom')}厅${count('bathRooms')}卫${count('kitchen')}厨房 ${count('balcony') === 1 ? '有' : '无'}阳台`,
  }
}

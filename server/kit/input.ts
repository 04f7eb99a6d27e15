/** The fields of a request, from its query or its JSON body. Numbers may arrive as text. */
export class Input {
  constructor(readonly fields: Record<string, unknown>) {}

  text(name: string, fallback = ''): string {
    const value = this.fields[name]
    return value === undefined || value === null || value === '' ? fallback : String(value)
  }

  number(name: string, fallback = 0): number {
    const text = this.text(name)
    const value = Number(text)
    return text === '' || !Number.isFinite(value) ? fallback : value
  }

  /** A list of ids: a JSON list, `name[0]=1&name[1]=2` in a query, or "1,2". */
  ids(name: string): number[] {
    const value = this.fields[name]
    if (Array.isArray(value)) return value.map(Number)
    const entries = Object.keys(this.fields).filter(key => key.startsWith(`${name}[`))
    if (entries.length) return entries.map(key => Number(this.fields[key]))
    return this.text(name).split(',').filter(Boolean).map(Number)
  }

  /** One page of a list; lists name their page size in several ways. */
  page<T>(rows: T[], size = 10): T[] {
    const length = this.number('psize') || this.number('page_size') || this.number('limit') || size
    const start = (Math.max(1, this.number('page', 1)) - 1) * length
    return rows.slice(start, start + length)
  }
}

const AMOUNT = /^-?\d+\.\d\d$/

function rewrite(value: unknown): unknown {
  if (Number.isInteger(value)) return String(value)
  if (typeof value === 'string' && AMOUNT.test(value)) return Number(value)
  if (value === '' || (Array.isArray(value) && !value.length)) return null
  if (Array.isArray(value)) return value.map(rewrite)
  if (typeof value !== 'object' || value === null) return value
  const fields = Object.entries(value).map(([name, field]) => [name, rewrite(field)])
  return fields.length ? Object.fromEntries(fields) : null
}

/**
 * The same answer as other platform servers write it: whole numbers as text, "28.50" as a number, and null for
 * all that is empty.
 */
export async function inOtherWords(answer: Response): Promise<Response> {
  if (!answer.headers.get('content-type')?.includes('json')) return answer
  const { data, ...envelope } = await answer.json()
  return Response.json({ ...envelope, data: rewrite(data) }, { status: answer.status })
}

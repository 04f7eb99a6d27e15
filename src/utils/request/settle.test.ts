/*
 * Runs settle and settled against one small table of records. A shape names a row of that table by
 * its index, and rows name other rows, so one call walks through nested comments, posts and lists.
 * The first set of cases compares the settled value; the second looks only at whether settled
 * rejects, and with which message.
 */
import { expect, it } from 'vitest'
import { settle, settled } from './settle'
import { LIST, MAYBE, NOTHING, NUMBER, RECORD, type Shape, TEXT, YES_NO } from './shape'

/**
 * With both kinds, text becomes a number only if writing that number gives the same text back:
 * '42' becomes 42, while '12.50' would come back as 12.5 and stays text.
 */
const ID = NUMBER | TEXT
/** A comment with its replies, and a list that holds some */
const records: Record<string, Shape>[] = [
  { id: ID, text: TEXT, likes: NUMBER | MAYBE, replies: [LIST | MAYBE, [RECORD, 0, 0], -1] },
  { title: TEXT, comments: [LIST, [RECORD, 0, 0], -1], author: [RECORD | MAYBE, 0, 0] },
  { id: ID, comment: [RECORD, 0, 0] },
  { detail: [RECORD, 0, 1] },
  { msg: TEXT | MAYBE, list: [LIST, [RECORD, 0, 0], -1] },
]
/**
 * The last slot is the index into `records`, here row 0. A row put in before others shifts them,
 * and the indexes that name them have to follow.
 */
const COMMENT: Shape = [RECORD, 0, 0]
const POST: Shape = [RECORD, 0, 1]
/**
 * What row 1 gives when nothing came: author is left out because it may be missing. Row 0 has no
 * such empty form, since its id can't be made up.
 */
const EMPTY_POST = { title: '', comments: [] }

it.each<[what: string, value: unknown, shape: Shape, settled: unknown]>([
  ['a flag as text', '0', NUMBER, 0],
  ['a stock without a limit', '-1', NUMBER, -1],
  ['a flag as yes', true, NUMBER, 1],
  ['a yes as flag', '0', YES_NO, false],
  ['a yes as number', 1, YES_NO, true],
  ['a phone as number', 60123456789, TEXT, '60123456789'],
  ['a phone with its 0', '0123456789', TEXT, '0123456789'],
  ['an id as text', '42', ID, 42],
  ['an id with more digits than a number holds', '1234567890123456789', ID, '1234567890123456789'],
  ['the same where a number is due', '1234567890123456789', NUMBER, '1234567890123456789'],
  ['an amount with its decimals', '12.50', ID, '12.50'],
  ['a word where a number is due', 'paid', NUMBER, 'paid'],
  ['no number', '', NUMBER, undefined],
  ['no text', null, TEXT, ''],
  ['no text that may be missing', null, TEXT | MAYBE, undefined],
  ['null with a meaning', null, NUMBER | NOTHING, null],
  ['no list', null, [LIST, COMMENT, -1], []],
  ['holes in a list', [null, { id: '1', text: 2 }, []], [LIST, COMMENT, -1], [{ id: 1, text: '2' }]],
  ['days read by their place', ['1', null, 3], [LIST, NUMBER | MAYBE, -1], [1, undefined, 3]],
  ['what only one of two answers has', undefined, [YES_NO | RECORD | MAYBE, 0, -1], undefined],
  ['what goes back as it came', { lock: '3' }, 0, { lock: '3' }],
  ['an empty text among texts', ['a', '', 7], [LIST, TEXT, -1], ['a', '', '7']],
  ['an empty list for a record', [], POST, EMPTY_POST],
  ['no record where an id is due', null, COMMENT, undefined],
  [
    'records within records',
    {
      title: null,
      author: [],
      comments: [{ id: 1, text: 'a', replies: [{ id: '2', text: 'b', likes: '3' }] }],
    },
    POST,
    { title: '', comments: [{ id: 1, text: 'a', replies: [{ id: 2, text: 'b', likes: 3 }] }] },
  ],
  ["no record that another can't do without", { id: 1, comment: [] }, [RECORD, 0, 2], undefined],
  [
    'rows that lack one',
    [
      { id: 1, comment: null },
      { id: 2, comment: { id: 3, text: 'a' } },
    ],
    [LIST, [RECORD, 0, 2], -1],
    [{ id: 2, comment: { id: 3, text: 'a' } }],
  ],
  ['fields that no type names', { ...EMPTY_POST, more: '1' }, POST, { ...EMPTY_POST, more: '1' }],
  [
    'a list that lost its first item',
    { 1: { id: 1, text: 'a' } },
    [LIST, COMMENT, -1],
    [{ id: 1, text: 'a' }],
  ],
  ['a list for a record by numbers', ['1', 0], [RECORD, 0, [YES_NO]], { 0: true, 1: false }],
  [
    'a record by ids with a hole',
    { 7: null, 8: { id: 1, text: 'a' } },
    [RECORD, 0, [COMMENT]],
    { 8: { id: 1, text: 'a' } },
  ],
  ['a record by ids', { 7: '1', 8: 0 }, [RECORD, 0, [YES_NO]], { 7: true, 8: false }],
])('settles %s', (_, value, shape, settled) => {
  // `settled` is the row's expected value here and hides the imported function. toEqual treats a
  // field that is undefined like one that isn't there.
  expect(settle(value, shape, records)).toEqual(settled)
})

// A reason of undefined means that the answer must go through. { detail: null } settles to a post
// with an empty title, yet is refused: nothing came in, and row 3 leads to row 1, whose title is
// required text.
it.each<[what: string, answer: unknown, shape: Shape, reason: string | undefined]>([
  ['a record that its caller needs', null, COMMENT, '没有收到结果'],
  ['one that may be missing', null, [RECORD | MAYBE, 0, 0], undefined],
  ['a list', null, [LIST, COMMENT, -1], undefined],
  ['the article that it wraps', { detail: null }, [RECORD, 0, 3], '没有收到结果'],
  ['any of the texts that may be missing', null, [RECORD, 0, 4], undefined],
  ['what no type names', null, 0, undefined],
])('an answer without %s', async (_, answer, shape, reason) => {
  // Both outcomes become one value, so the check below also fails when a rejection was due and
  // none came.
  const error = await settled(Promise.resolve(answer), shape, records).then(
    () => undefined,
    (thrown: unknown) => thrown,
  )
  // What was sent may have been done all the same.
  expect(error).toEqual(
    reason === undefined ? undefined : expect.objectContaining({ msg: reason, answered: false }),
  )
})

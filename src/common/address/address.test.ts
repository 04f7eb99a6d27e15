/*
 * Checks the address helpers: conversion between saved records and drafts, completeness, phone
 * rules, areas, places from a link, and the search while typing. All but the search are plain
 * functions, compared by their results. The search runs on fake timers, with promises that the
 * test settles in an order of its own choosing.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import {
  areaFields,
  draftOf,
  isComplete,
  isMobileAllowed,
  lacksOnlyPosition,
  newDraft,
  toRecord,
} from './draft'
import { placeOfQuery } from './place'
import { usePlaceSearch } from './usePlaceSearch'

/**
 * 女士, +60 and the 1 of `is_default` differ from the defaults in `draftOf`, so losing one of them
 * on the way would show.
 */
const saved = {
  id: 7,
  location_x: 3.15,
  location_y: 101.71,
  name: '双子星公寓',
  address: '安邦路 183 号',
  number: '18-06',
  realname: '陈小满',
  sex: '女士',
  phone_area: '+60',
  mobile: '0123456789',
  area_id: '',
  area_parentid: '',
  is_default: 1,
}

it('gives back a saved address as it came, latitude first', () => {
  const { id, ...record } = saved
  expect(toRecord(draftOf(saved))).toEqual(record)
})

// A degree of 0 or 1 counts as unknown, so 1/1 fails; 0.995/1 passes only as the exact pair that
// `areaFields` writes when it gets no point.
it.each([
  ['filled in', {}, true, false],
  ['at an unknown position', { lat: 1, lng: 1 }, false, true],
  ['in an area, of a user whom nobody could locate', { lat: 0.995, lng: 1, area_id: 3 }, true, false],
  ['without a door number', { number: '' }, false, false],
  ['empty but for its place', { ...newDraft(), lat: 3.1, lng: 101.7, address: '安邦路' }, false, false],
])('knows what an address %s lacks', (_, change, complete, onlyPosition) => {
  const draft = { ...draftOf(saved), ...change }
  expect([isComplete(draft), lacksOnlyPosition(draft)]).toEqual([complete, onlyPosition])
})

it.each([
  ['13800138000', true],
  ['12800138000', false],
  ['1380013800', false],
  ['138001380001', false],
  ['1380013800a', false],
  ['0123456789', false],
])('takes %s without the list of countries: %s', (mobile, allowed) => {
  expect([isMobileAllowed(mobile, false), isMobileAllowed(mobile, true)]).toEqual([allowed, true])
})

it.each([
  ['13800138000', '+86'],
  ['0123456789', '+60'],
  ['', '+86'],
])("starts with the calling code of the user's number %s", (mobile, code) => {
  expect(newDraft(mobile).phone_area).toBe(code)
})

// With a floor, `area_id` is the floor's 31 and `area_parentid` the area's 3; without one they are
// 3 and 0.
it('saves a floor below its area, and an area alone, where the user is', () => {
  const floor = { id: 31, title: '三楼' }
  const area = { id: 3, title: 'A 座' }
  const region = { id: 1, title: '校园', address_type: 1, area: [area] }
  const point = { lat: 3.15, lng: 101.71 }
  expect(areaFields(region, area, floor, point)).toMatchObject({
    ...point,
    address: '校园A 座三楼',
    area_id: 31,
    area_parentid: 3,
  })
  expect(areaFields(region, area)).toMatchObject({
    lat: 0.995,
    lng: 1,
    address: '校园A 座',
    area_id: 3,
    area_parentid: 0,
  })
})

it('reads the place that another page hands over', () => {
  vi.spyOn(console, 'error').mockReturnValue()
  const place = { name: '100% & 咖啡', address: '安邦路', lat: 3.15, lng: 101.71 }
  expect(placeOfQuery({ addressString: JSON.stringify(place) })).toEqual(place)
  expect(
    placeOfQuery({
      formatted_address: '安邦路',
      formatted_address_lat: '3.15',
      formatted_address_lng: '101.71',
    }),
  ).toEqual({ address: '安邦路', lat: 3.15, lng: 101.71 })
  // `null` is valid JSON, but taking fields out of it throws, so it ends in the same catch as
  // broken text.
  for (const addressString of ['{broken', 'null', '%']) expect(placeOfQuery({ addressString })).toBeNull()
})

beforeEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

it('drops the answer to an earlier text, and asks again after a failure', async () => {
  vi.useFakeTimers()
  vi.spyOn(console, 'error').mockReturnValue()
  // Keyed by text: asking for 安邦 again replaces its entry, so the `late` answer belongs to the
  // second request.
  const answers = new Map<string, { resolve: (answer: string) => void; reject: (error: Error) => void }>()
  const find = vi.fn(
    (text: string) =>
      new Promise<string>((resolve, reject) => {
        answers.set(text, { resolve, reject })
      }),
  )
  const { keyword, found, status, search } = usePlaceSearch(find)
  const type = async (text: string) => {
    keyword.value = text
    // 300 ms outlast the 250 ms pause of the search, so 武 is asked for before 武吉 is typed.
    await vi.advanceTimersByTimeAsync(300)
  }

  await type('武')
  await type('武吉')
  answers.get('武吉')?.resolve('new')
  await vi.advanceTimersByTimeAsync(0)
  answers.get('武')?.resolve('old')
  await vi.advanceTimersByTimeAsync(0)
  expect([found.value, status.value]).toEqual(['new', 'done'])

  await type('安邦')
  answers.get('安邦')?.reject(new Error('offline'))
  await vi.advanceTimersByTimeAsync(0)
  expect([found.value, status.value]).toEqual([null, 'failed'])
  // The text is unchanged, yet `failed` lets it be asked again: 武, 武吉 and 安邦 twice make 4 calls.
  search()
  expect(find).toHaveBeenCalledTimes(4)

  // Emptying the field clears `asked`, so the answer still under way no longer matches and is
  // dropped.
  await type('')
  answers.get('安邦')?.resolve('late')
  await vi.advanceTimersByTimeAsync(0)
  expect([found.value, status.value]).toEqual([null, 'idle'])
})

/*
 * Covers the figures behind the charts: shares of a circle, axis steps and labels broken into
 * lines.
 */
import { expect, it } from 'vitest'
import { axis, labelLines, segments } from './shapes'

it('shares a circle out among what counts, and nothing among nothing', () => {
  const slices = [
    { name: '早餐', value: '300' },
    { name: '午餐', value: null },
    { name: '晚餐', value: 100 },
    { name: '夜宵', value: -5 },
  ]
  expect(segments(slices).map(({ name, from, share }) => [name, from, share])).toEqual([
    ['早餐', 0, 0.75],
    ['晚餐', 0.75, 0.25],
  ])
  expect(segments([{ name: '早餐', value: 0 }])).toEqual([])
})

// 1991 / 4 is 497.75, which rounds up to steps of 500. Without a figure above 0 the step is 1.
it.each([
  [[], [0, 1, 2, 3, 4]],
  [[0], [0, 1, 2, 3, 4]],
  [
    [1991, 300],
    [0, 500, 1000, 1500, 2000],
  ],
  [[2346], [0, 600, 1200, 1800, 2400]],
  [[0.39], [0, 0.1, 0.2, 0.3, 0.4]],
])('gives the figures %j an axis with round steps', (values, steps) => {
  expect(axis(values)).toEqual(steps)
})

// The second name overflows its second line, whose last character gives way to the ellipsis.
it('breaks a long name once and cuts the rest', () => {
  expect(labelLines('宫保鸡丁', 3)).toEqual(['宫保鸡', '丁'])
  expect(labelLines('招牌海南去骨鸡饭', 3)).toEqual(['招牌海', '南去…'])
})

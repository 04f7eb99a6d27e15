/*
 * Checks the grouping with names as their own initials, and apart from it the initial found for
 * Chinese, Latin and digit names.
 */
import { expect, it } from 'vitest'
import { groupByLetter, pinyinInitial } from './groups'

it('keeps what has no letter under "#": signs, digits, then the rest', () => {
  // `groupByLetter` doesn't change case, so "b" misses the group "B" and comes after the digits.
  const names = ['9', 'b', 'B2', '#', '1', 'A', '', 'B1']
  const groups = groupByLetter(names, name => name)
  expect(groups.map(({ letter, items }) => [letter, ...items])).toEqual([
    ['A', 'A'],
    ['B', 'B2', 'B1'],
    ['#', '#', '1', '9', 'b', ''],
  ])
})

it.each([
  ['安踏', 'A'],
  ['北京', 'B'],
  ['成都', 'C'],
  ['大疆', 'D'],
  ['鄂州', 'E'],
  ['富士', 'F'],
  ['广州', 'G'],
  ['华为', 'H'],
  ['佳能', 'J'],
  ['康佳', 'K'],
  ['联想', 'L'],
  ['魅族', 'M'],
  ['尼康', 'N'],
  ['欧珀', 'O'],
  ['苹果', 'P'],
  ['青岛', 'Q'],
  ['荣耀', 'R'],
  ['三星', 'S'],
  ['腾讯', 'T'],
  ['微软', 'W'],
  ['小米', 'X'],
  ['一加', 'Y'],
  ['中兴', 'Z'],
  [' vivo', 'V'],
  ['Ｏppo', 'O'],
  ['360', '3'],
])('finds %s under %s', (name, initial) => {
  // The last rows cover trimming, full-width letters and a digit, which is returned as it is.
  expect(pinyinInitial(name)).toBe(initial)
})

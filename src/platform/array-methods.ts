// What the oldest served browsers (Chrome 93, Safari 15.4) lack of the arrays that the code is written with.

function add(name: string, method: (this: unknown[], ...args: never[]) => unknown) {
  if (name in Array.prototype) return
  // Set by assignment, the method would be enumerable and turn up in every for...in loop over an
  // array.
  Object.defineProperty(Array.prototype, name, { value: method, configurable: true, writable: true })
}

type Test = (item: unknown, index: number, items: unknown[]) => unknown

add('findLastIndex', function (test: Test) {
  let index = this.length - 1
  // Without a match the index runs down to -1, which is also the answer for an empty array.
  while (index >= 0 && !test(this[index], index, this)) index--
  return index
})
add('findLast', function (test: Test) {
  // When nothing passes, this[-1] is undefined, as findLast promises.
  return this[this.findLastIndex(test)]
})
add('toReversed', function () {
  return [...this].reverse()
})
add('toSorted', function (compare?: (a: unknown, b: unknown) => number) {
  return [...this].sort(compare)
})
add('toSpliced', function (start: number, count: number, ...items: unknown[]) {
  const copy = [...this]
  copy.splice(start, count, ...items)
  return copy
})
add('with', function (index: number, item: unknown) {
  const copy = [...this]
  // A negative index counts from the end: in an array of 3, -1 becomes 3 - 1 = 2.
  copy[index < 0 ? copy.length + index : index] = item
  return copy
})

/**
 * Makes up reviews from fixed lists by arithmetic on a number, so the same index and salt give the
 * same review again.
 */
const REVIEWERS = ['李**', '王**', 'Jason T.', '陈**', 'Aisyah', '林**', 'Mei Ling', '黄**', 'Kumar', '张**']
const FACES = [
  'cat-face',
  'dog-face',
  'fox',
  'koala',
  'rabbit-face',
  'tiger-face',
  'hamster',
  'penguin',
  'owl',
  'monkey-face',
]
const TEXTS = [
  '味道一如既往地好，包装也很用心，汤汁一滴都没漏。',
  '送得很快，到手还是热的，骑手还帮忙按了电梯。',
  '份量十足，两个人吃刚刚好，下次试试别的。',
  '',
  '辣度可以自己选，很贴心。',
  '比在店里吃还方便，已经是这周第三次点了。',
  '味道不错，就是米饭有点少，希望能改进。',
  '周末人多等了四十分钟，不过值得。',
  '老板很客气，还送了一份小菜。',
]
const REPLIES = ['谢谢您的喜欢，欢迎常来！', '感谢反馈，我们已经请厨房注意份量。']

/** What reviewer number `index` of a store wrote. */
export const review = (index: number, salt: number) => {
  // Place 5 gets face 5, text 7, four stars and the second reply. The factors 3 and 5 share no
  // divisor with the list lengths 10 and 9, so every entry gets its turn.
  const place = index + salt
  return {
    name: REVIEWERS[place % REVIEWERS.length] ?? '',
    face: FACES[(place * 3) % FACES.length] ?? '',
    text: TEXTS[(place * 5) % TEXTS.length] ?? '',
    stars: place % 9 === 6 ? 3 : place % 4 === 1 ? 4 : 5,
    reply: place % 5 === 0 ? (REPLIES[place % REPLIES.length] ?? '') : '',
    withPictures: place % 4 === 2,
  }
}

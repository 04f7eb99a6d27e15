/*
 * Supplies the test user with three addresses, and made-up reviews for the stores. The reviews are
 * not random: `review` picks from the fixed lists below by remainder, so the same index and salt
 * give the same review each time.
 */
import { toPlatform } from '../places'
import type { Address, User } from '../state'

const user: User = {
  uid: 1000086,
  nickname: '陈小满',
  avatar: '/static/avatars/panda-44.svg',
  mobile: '0123456789',
  phoneArea: '+60',
  password: 'velnora123',
  balance: 28.5,
  points: 1280,
  contactMobile: '0123456789',
  contactWechat: 'xiaoman_kl',
  inviter: '',
}

/**
 * The result of `toPlatform` is spread last, so its values win over the raw ones in `place`.
 */
const address = (
  id: number,
  place: Pick<Address, 'lat' | 'lng' | 'name' | 'address' | 'number'>,
  isDefault = false,
) => ({
  id,
  uid: user.uid,
  realname: '陈小满',
  sex: '女士',
  phoneArea: '+60',
  mobile: user.mobile,
  areaId: '',
  areaParentId: '',
  isDefault,
  ...place,
  ...toPlatform(place),
})

/** Signs in with 0123456789 and velnora123. */
export const TEST_USER: { user: User; addresses: Address[] } = {
  user,
  addresses: [
    address(
      1,
      {
        lat: 3.1593,
        lng: 101.7148,
        name: '双子星公寓',
        address: '吉隆坡安邦路 183 号双子星公寓',
        number: 'B 座 18-06',
      },
      true,
    ),
    address(2, {
      lat: 3.1481,
      lng: 101.7142,
      name: '柏威年写字楼',
      address: '吉隆坡武吉免登路168号柏威年写字楼',
      number: '22 层 Velnora',
    }),
    address(3, {
      lat: 3.1311,
      lng: 101.6703,
      name: '孟沙高原',
      address: '吉隆坡孟沙直落魏六路',
      number: '9 号',
    }),
  ],
}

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
/**
 * The empty entry stands for a review without words. With nine texts, it falls exactly on the
 * reviews with three stars.
 */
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
  // The factors 3 and 5 share no divisor with the 10 faces and 9 texts, so every entry gets its
  // turn. Place 10 takes name 0, face 30 % 10 = 0 and text 50 % 9 = 5, with five stars, the first
  // reply and pictures.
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

/*
 * Provides a fixed cast of writers and turns a uid into the name and picture shown for it.
 * Accounts of the platform are looked up first, then the cast; a uid found in neither gets a
 * placeholder name and no avatar.
 */
import { avatarPath } from '../../kit/pictures/paths'
import type { Platform } from '../../kit/platform'
import { userById } from '../../kit/users'

const NAMES: [nickname: string, face: string][] = [
  ['阿伟爱走路', 'fox'],
  ['孟沙小厨娘', 'rabbit-face'],
  ['Mei Ling', 'cat-face'],
  ['周末去哪玩', 'koala'],
  ['Kumar 的相机', 'owl'],
  ['蕉赖奶爸', 'penguin'],
  ['留学生小林', 'hamster'],
  ['Aisyah', 'monkey-face'],
  ['猫奴阿珍', 'tiger-face'],
  ['Jason T.', 'dog-face'],
]

/**
 * A uid is this number plus the place in NAMES, 2001 to 2010, so inserting or moving a name
 * changes who wrote the seeded posts.
 */
const FIRST_UID = 2001
/** Who writes besides the accounts of this server */
const PEOPLE = NAMES.map(([nickname, face], place) => ({
  uid: FIRST_UID + place,
  nickname,
  avatar: avatarPath(face, (place * 47) % 360),
}))

/**
 * Wraps around, so callers can pass a place past the end: 12 gives 2003, the third person.
 */
export const personAt = (place: number) => FIRST_UID + (place % PEOPLE.length)

export function findPerson(platform: Platform, uid: number) {
  return userById(platform, uid) ?? PEOPLE.find(person => person.uid === uid)
}

export function memberOf(platform: Platform, uid: number, origin: string) {
  const person = findPerson(platform, uid)
  if (!person) return { avatar: '', nickname: '已注销用户' }
  const { avatar, nickname } = person
  return { nickname, avatar: avatar.startsWith('/') ? origin + avatar : avatar }
}

import { type Platform, part, remove } from './platform'

export interface User {
  uid: number
  nickname: string
  /** A picture of this server as its path, any other as its address */
  avatar: string
  mobile: string
  phoneArea: string
  password: string
  balance: number
  points: number
  contactMobile: string
  contactWechat: string
  inviter: string
  /** Who the user is at an outside sign-in */
  outsideId?: string
}

interface Owned {
  uid: number
}

const ownedParts: ((platform: Platform) => Owned[])[] = []

/** State whose rows belong to users: they go with an account that is merged into another or deleted. */
export function owned<T extends Owned>(make: () => T[]) {
  const rows = part(make)
  ownedParts.push(rows)
  return rows
}

/** What users have marked by its id: favourites, memberships. */
export function marks() {
  const rows = owned((): { uid: number; id: number }[] => [])
  const has = (platform: Platform, user: User | undefined, id: number) =>
    rows(platform).some(mark => mark.uid === user?.uid && mark.id === id)
  return {
    has,
    set(platform: Platform, { uid }: Pick<User, 'uid'>, id: number, isOn = true) {
      remove(rows(platform), mark => mark.uid === uid && mark.id === id)
      if (isOn) rows(platform).push({ uid, id })
    },
  }
}

export const users = part((): User[] => [])
const tokens = part(() => new Map<string, number>())

export const userById = (platform: Platform, uid: number) => users(platform).find(user => user.uid === uid)

export function signIn(platform: Platform, user: User): string {
  const token = crypto.randomUUID().replaceAll('-', '')
  tokens(platform).set(token, user.uid)
  return token
}

export const userByToken = (platform: Platform, token: string) =>
  userById(platform, tokens(platform).get(token) ?? 0)

export function addUser(platform: Platform, known: Partial<User>): User {
  const uid = 100_000 + platform.nextId()
  const user: User = {
    uid,
    nickname: `用户${(known.mobile || String(uid)).slice(-4)}`,
    avatar: '/static/avatars/otter-36.svg',
    mobile: '',
    phoneArea: '',
    password: '',
    balance: 0,
    points: 0,
    contactMobile: '',
    contactWechat: '',
    inviter: '',
    ...known,
  }
  users(platform).push(user)
  return user
}

/** Ends every login of the user; what belongs to the account goes to the heir or is forgotten. */
export function removeUser(platform: Platform, { uid }: User, heir?: User) {
  for (const rows of ownedParts.map(rowsOf => rowsOf(platform))) {
    if (heir) for (const row of rows.filter(row => row.uid === uid)) row.uid = heir.uid
    else remove(rows, row => row.uid === uid)
  }
  remove(users(platform), user => user.uid === uid)
}

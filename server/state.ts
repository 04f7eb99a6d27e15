import type { Benefit } from './benefits'
import { openStores, type Store } from './catalog'
import { TEST_USER } from './data/people'
import type { Order } from './orders'
import type { Bill, Payment } from './payments'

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

export interface Address {
  id: number
  uid: number
  lat: number
  lng: number
  address: string
  name: string
  number: string
  realname: string
  sex: string
  phoneArea: string
  mobile: string
  areaId: string
  areaParentId: string
  isDefault: boolean
}

export interface CartLine {
  /** The user's, or the table's that several users share */
  owner: string
  sid: number
  goodsId: number
  /** See specs.ts */
  choice: string
  num: number
  /** Added from a flash sale, at whose price it is sold while that runs */
  fromSale: boolean
}

interface Upload {
  type: string
  content: Uint8Array<ArrayBuffer>
}

/** What designers and tests switch on to see it, through /dev/settings. */
export interface Settings {
  /** 1: the longer tab list whose contents are found by their path */
  diyTabs: number
  startAds: number
  startRedPackets: number
  skyRedPackets: number
  pullDownBanner: number
}

/** Everything that a restart forgets. */
export class State {
  readonly settings: Settings = {
    diyTabs: 0,
    startAds: 0,
    startRedPackets: 0,
    skyRedPackets: 0,
    pullDownBanner: 0,
  }
  readonly stores: Store[] = openStores()
  readonly users: User[] = [{ ...TEST_USER.user }]
  addresses: Address[] = TEST_USER.addresses.map(address => ({ ...address }))
  cartLines: CartLine[] = []
  readonly orders: Order[] = []
  readonly bills: Bill[] = []
  /** What providers were asked for, by the order data that they got */
  readonly payments = new Map<string, Payment>()
  readonly redPackets: Benefit[] = []
  readonly vouchers: Benefit[] = []
  /** "uid:sid" */
  readonly claimedVouchers = new Set<string>()
  /** "uid:brand", in cents */
  readonly brandBalances = new Map<string, number>()
  /** "uid:id" */
  readonly favouriteStores = new Set<string>()
  readonly favouriteGoods = new Set<string>()
  /** "uid:sid" of the members of a store */
  readonly memberships = new Set<string>()
  /** The last code sent to each number */
  readonly smsCodes = new Map<string, string>()
  readonly captchas = new Map<string, string>()
  readonly uploads = new Map<string, Upload>()
  private readonly tokens = new Map<string, number>()
  private lastId = 1000

  nextId() {
    this.lastId += 1
    return this.lastId
  }

  store(id: number): Store | undefined {
    return this.stores.find(store => store.id === id)
  }

  goods(id: number) {
    return this.stores.flatMap(store => store.goods).find(goods => goods.id === id)
  }

  signIn(user: User): string {
    const token = crypto.randomUUID().replaceAll('-', '')
    this.tokens.set(token, user.uid)
    return token
  }

  userByToken(token: string): User | undefined {
    const uid = this.tokens.get(token)
    return this.users.find(user => user.uid === uid)
  }

  addUser(known: Partial<User>): User {
    const uid = 100_000 + this.nextId()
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
    this.users.push(user)
    return user
  }

  /** Ends every login of the user and forgets what belongs to the account. */
  removeUser({ uid }: User) {
    this.users.splice(0, this.users.length, ...this.users.filter(user => user.uid !== uid))
    this.addresses = this.addresses.filter(address => address.uid !== uid)
    this.cartLines = this.cartLines.filter(line => line.owner !== String(uid))
  }
}

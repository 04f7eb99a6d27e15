/*
 * Holds the data of the seeded user and five addresses, one of them the default. A small builder
 * fills in what the addresses share and converts their coordinates with `toPlatform`. These are
 * shared constants, so whoever seeds a platform has to copy them.
 */
import { toPlatform } from '../../kit/places'
import type { User } from '../../kit/users'
import type { Address } from './addresses'

/**
 * The tests sign in with this mobile and password and rely on the balance, so changing them here
 * breaks expectations elsewhere.
 */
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
 * The order of the spreads matters. `place` follows the shared values, so an address can bring its
 * own realname or sex, as 11 and 12 do. The result of toPlatform comes last and so wins over the
 * raw coordinates in `place`.
 */
const address = (
  id: number,
  place: Pick<Address, 'lat' | 'lng' | 'name' | 'address' | 'number'> & Partial<Address>,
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
    address(11, {
      lat: 3.1466,
      lng: 101.7115,
      name: 'Lot 10',
      address: 'Jalan Sultan Ismail, Lot 10',
      number: '8-1',
      realname: 'Nur Aisyah binti Abdul Rahman',
    }),
    address(12, {
      lat: 3.1276,
      lng: 101.6869,
      name: 'Brickfields',
      address: 'Jalan Thambipillay, Blok C',
      number: '12-3A',
      realname: 'Kumaravel a/l Subramaniam',
      sex: '先生',
    }),
  ],
}

/*
 * Joins the account and address calls into one area and seeds it with the test user. User and
 * addresses are copied on seeding, so changes made on one platform do not reach the shared
 * constants or survive a reset.
 */
import type { Area } from '../../kit/area'
import { users } from '../../kit/users'
import { addressCalls } from './address-calls'
import { addresses } from './addresses'
import { accountCalls } from './calls'
import { TEST_USER } from './test-user'

export const accountsArea: Area = {
  calls(api, platform) {
    accountCalls(api, platform)
    addressCalls(api, platform)
  },
  seed(platform) {
    users(platform).push({ ...TEST_USER.user })
    addresses(platform).push(...TEST_USER.addresses.map(address => ({ ...address })))
  },
}

/*
 * Joins the calls of both memberships and adds a registration form, which is checked for
 * completeness but not stored.
 */
import type { membersSubmit } from '@/api/commerce'
import { type Api, Refusal } from '../../kit/api'
import type { Area } from '../../kit/area'
import { mealCalls } from './meal'
import { premiumCalls } from './premium'

const OPTIONAL = 'referrer'

function clubCalls({ post }: Api) {
  post<typeof membersSubmit>('api/user.commerce.index/membersSubmit', ({ input }) => {
    // Only fields that were sent are seen here, so an absent one goes unnoticed. The name is
    // therefore checked by itself below, which also refuses one made of spaces.
    const isComplete = Object.entries(input.fields).every(([name, value]) => value || name === OPTIONAL)
    if (!isComplete || !input.text('name').trim()) throw new Refusal('请填写完整的登记信息')
  })
}

export const membershipsArea: Area = {
  calls(api, platform) {
    mealCalls(api, platform)
    premiumCalls(api, platform)
    clubCalls(api)
  },
}

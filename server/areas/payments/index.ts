/*
 * Joins the counter's API calls and the sandbox's web routes.
 */
import type { Area } from '../../kit/area'
import { counterCalls } from './calls'
import { sandboxPages } from './sandbox'

export const paymentsArea: Area = { calls: counterCalls, web: sandboxPages }

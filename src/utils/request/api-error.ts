const UNKNOWN = '未知错误'
export const LOGIN_EXPIRED = '请重新登录'

interface Failure {
  code: number
  msg: string
  data?: unknown
  /** False when the server gave no answer of its own: the same call may well succeed later. */
  answered?: boolean
  /** The user has already read the message. */
  told?: boolean
}

/** The failure of every server call. `msg` is written for the user. */
export class ApiError extends Error {
  readonly code: number
  readonly msg: string
  readonly data: unknown
  readonly answered: boolean
  readonly told: boolean

  constructor({ code, msg, data = [], answered = true, told = false }: Failure) {
    super(msg)
    this.name = 'ApiError'
    this.code = code
    this.msg = msg
    this.data = data
    this.answered = answered
    this.told = told
  }
}

const EMPTY = 1

/**
 * The server says yes and sends nothing of what its caller can't do without. Whoever asked for something
 * learns that it is gone; what was sent may have been done.
 */
export const emptyAnswer = () => new ApiError({ code: EMPTY, msg: '没有收到结果', answered: false })

/** An empty body, or a warning before it: nobody knows what the server has done. */
export const unreadableAnswer = () => new ApiError({ code: 0, msg: UNKNOWN, answered: false })

export const isEmptyAnswer = (error: unknown) => error instanceof ApiError && error.code === EMPTY

const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null

/** Any caught value as the error that callers show; what no server said has no message for the user. */
export function toApiError(error: unknown): ApiError {
  if (error instanceof ApiError) return error
  const body = isRecord(error) && !(error instanceof Error) ? error : {}
  return new ApiError({
    code: Number(body.code) || 0,
    msg: String(body.msg || UNKNOWN),
    data: body.data || [],
  })
}

export const isLoginExpired = (error: unknown) => toApiError(error).msg === LOGIN_EXPIRED

// Stands in for the services outside the app (payments, sign-ins, mini programs) during development.
// Only the development server marks its pages with this flag, so a real browser never offers it.

export type SandboxAnswer = 'complete' | 'fail' | 'cancel'

export interface SandboxRequest {
  title: string
  detail: string
  /** Also asks for a text. */
  hasText?: boolean
}

export interface SandboxReply {
  answer: SandboxAnswer
  text: string
}

export const hasSandbox = () => document.querySelector('meta[name="velnora-sandbox"]') !== null

export async function askSandbox(request: SandboxRequest): Promise<SandboxAnswer> {
  const { openSandboxSheet } = await import('./sandbox-sheet')
  return (await openSandboxSheet(request)).answer
}

/** What the developer types in place of a device; undefined when they leave. */
export async function askSandboxText(request: SandboxRequest): Promise<string | undefined> {
  const { openSandboxSheet } = await import('./sandbox-sheet')
  const { answer, text } = await openSandboxSheet({ ...request, hasText: true })
  return answer === 'complete' ? text : undefined
}

/** The order data that the development server made up for a provider: tell it how the payment went. */
export async function settleSandboxPayment(order: string, answer: SandboxAnswer) {
  const response = await fetch('/dev/pay', {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify({ order, answer }),
  })
  if (!response.ok) throw new Error('订单已过期或已支付')
}

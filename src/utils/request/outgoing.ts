/**
 * A call that orders, books, pays, binds, offers or publishes: done twice, it costs somebody something. The API
 * only describes it. `base/sent` sends it, and remembers what became of it.
 */
export class Outgoing<T> {
  /** Nothing has been sent yet: with this the compiler refuses to `await` it. */
  // biome-ignore lint/suspicious/noThenProperty: it exists for the compiler alone
  declare readonly then: (unsent: 'sent by base/sent') => never

  constructor(readonly transmit: () => Promise<T>) {}

  /** The same call, of whose answer only a part is wanted */
  map<R>(read: (answer: T) => R): Outgoing<R> {
    return new Outgoing(async () => read(await this.transmit()))
  }
}

export const outgoing = <T>(transmit: () => Promise<T>) => new Outgoing(transmit)

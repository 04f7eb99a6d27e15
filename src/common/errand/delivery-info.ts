import type { Id } from '@/api/wire'
import { type AddressOption, addressLine } from '@/components/address-select-modal/address-option'
import { decodeRecord } from '@/utils/route'

// The addresses that the errand block on the home hands to the order forms, in the query's `deliveryInfo`.

interface AddressPart {
  id: number | null
  /** Position in the user's address list; null: nothing chosen */
  index: number | null
  address: string
  username: string
  mobile: string
  deliveryTime: string
  /** "buy": where the goods are fetched, "accept": where they are brought */
  type: 'buy' | 'accept'
}

interface DeliveryInfo {
  delivery: AddressPart
  sendAddress: AddressPart
}

interface ChosenAddress {
  option?: AddressOption
  index: number
}

function addressPart(type: AddressPart['type'], { option, index }: ChosenAddress): AddressPart {
  return {
    id: option?.id ?? null,
    index: option && index >= 0 ? index : null,
    address: option ? addressLine(option) : '',
    username: option?.username ?? '',
    mobile: option?.mobile ?? '',
    deliveryTime: '',
    type,
  }
}

/** The order form's link with both addresses, chosen or not. */
export function errandFormLink(form: string, pickup: ChosenAddress, delivery: ChosenAddress) {
  const deliveryInfo: DeliveryInfo = {
    delivery: addressPart('buy', pickup),
    sendAddress: addressPart('accept', delivery),
  }
  const text = encodeURIComponent(JSON.stringify(deliveryInfo))
  return `${form}${form.includes('?') ? '&' : '?'}deliveryInfo=${text}`
}

/** What the form starts with: its own list may be ordered anew, so the id counts, the position only without one. */
export function handedOverAddresses<Address extends { id: Id }>(
  text: string | undefined,
  addresses: readonly Address[],
): Partial<Record<AddressPart['type'], Address>> {
  const { delivery, sendAddress } = decodeRecord<DeliveryInfo>(text) ?? {}
  const find = (part?: Partial<AddressPart> | null) => {
    if (part?.id) return addresses.find(({ id }) => Number(id) === Number(part.id))
    return typeof part?.index === 'number' ? addresses[part.index] : undefined
  }
  return { buy: find(delivery), accept: find(sendAddress) }
}

import { ref } from 'vue'
import { blankVisitor, type TicketVisitor } from '../visitors'

/** The visitors that the user has entered for this order, and the one it is for. */
export function useVisitors() {
  const visitors = ref<TicketVisitor[]>([])
  const contact = ref(blankVisitor())

  const choose = (visitor: TicketVisitor) => {
    contact.value = visitor
  }

  /** Takes what the form holds: over an edited visitor, or as a new one. The only visitor is the contact. */
  function save(typed: TicketVisitor, isDefault: boolean, edited?: TicketVisitor) {
    if (edited) Object.assign(edited, typed)
    else visitors.value.push(typed)
    const saved = edited ?? visitors.value.at(-1)
    if (saved && (isDefault || visitors.value.length === 1)) choose(saved)
  }

  return { visitors, contact, choose, save }
}

export type Visitors = ReturnType<typeof useVisitors>

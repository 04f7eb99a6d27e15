import { computed, type Ref } from 'vue'

/** A field that shows the server's proposal until the user types, if only to delete it. */
export const typedOr = (typed: Ref<string | null>, proposed: () => string | undefined) =>
  computed({
    get: () => typed.value ?? proposed() ?? '',
    set: text => {
      typed.value = text
    },
  })

import { type Component, defineAsyncComponent } from 'vue'

/** The cards of promoted stores by their kind; a kind without a card shows nothing. */
export const adCards: Record<number, Component | undefined> = {
  0: defineAsyncComponent(() => import('./AdStoreItemTemplate3.vue')),
  1: defineAsyncComponent(() => import('./AdStoreItemTemplate1.vue')),
}

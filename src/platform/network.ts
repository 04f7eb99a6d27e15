import { ref } from 'vue'

/** Counts how often a lost connection has come back: who reads it tries again then. */
export const connections = ref(0)
window.addEventListener('online', () => connections.value++)

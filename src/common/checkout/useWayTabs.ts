import { computed, ref } from 'vue'

/**
 * The tabs of the ways to get an order. They come with the store's settings, and may change with them: a chosen one is
 * known by its name, and by its place until they are there.
 */
export function useWayTabs(names: () => string[]) {
  const way = ref({ name: '', place: 0 })
  const orderTypeIndex = computed({
    get() {
      const place = names().indexOf(way.value.name)
      return place === -1 ? way.value.place : place
    },
    set(place) {
      way.value = { name: names()[place] ?? '', place }
    },
  })
  const orderTypeModeSelectCn = computed(() => names()[orderTypeIndex.value] ?? '')
  return { way, orderTypeIndex, orderTypeModeSelectCn }
}

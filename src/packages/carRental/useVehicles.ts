import { computed, type Ref, ref } from 'vue'
import { getListApi, type RentalSearch, type VehicleGroup, vehicleCateListApi } from '@/api/car-rental'
import type { Id } from '@/api/wire'
import { useLoad } from '@/base/usePageData'
import { usePagedList } from '@/base/usePagedList'

/** Marked from the start when the car comes to the door */
const TO_DOOR_LABEL = 1

/** The cars for a search: their groups, and the list from the chosen group on. */
export function useVehicles(search: Ref<RentalSearch>) {
  /** The one that is marked from the start is not asked for. */
  const markedLabel = ref<Id>(search.value.is_to_door === 1 ? TO_DOOR_LABEL : '')

  const groups = useLoad(async () => {
    const { is_to_door, pick_time, return_time } = search.value
    return await vehicleCateListApi({ is_to_door, pick_time, return_time })
  }, '[car-rental]获取车辆分组失败')

  const vehicles = usePagedList({
    load: async (page, page_size) => {
      search.value = { ...search.value, page_size, page, slide: 1 }
      return (await getListApi(search.value)).list
    },
    pageSize: 20,
    // A car may be in several groups.
    key: ({ group_id, id }) => `${group_id} ${id}`,
  })

  /** Every car names its group: without the list of groups they are those of the cars so far. */
  const shownGroups = computed<VehicleGroup[]>(() => {
    if (groups.data.value) return groups.data.value
    const names = new Map(
      vehicles.items.value.map(car => [car.group_id, car.product_attrs?.group_name ?? ''] as const),
    )
    return [...names].map(([group_id, group_name]) => ({ group_id, group_name }))
  })

  const load = () => {
    search.value.group_id = ''
    return Promise.all([groups.load(), vehicles.restart()])
  }

  function chooseGroup(id: Id) {
    search.value.group_id = id
    if (!groups.data.value) groups.load()
    vehicles.restart()
  }

  function chooseLabel(id: Id) {
    markedLabel.value = markedLabel.value === id ? '' : id
    search.value.label_id = markedLabel.value
    load()
  }

  function searchAnew(next: RentalSearch) {
    search.value = { ...next, label_id: '' }
    markedLabel.value = ''
    load()
  }

  return { groups, shownGroups, vehicles, markedLabel, load, chooseGroup, chooseLabel, searchAnew }
}

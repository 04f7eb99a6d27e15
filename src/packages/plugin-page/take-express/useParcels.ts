/*
 * Keeps the parcels of a pickup order together with the draft of the next one. The draft is spread
 * over the note, pictures and tip held here and the `extras` and `pickup` of the errand form;
 * `add` checks it, turns it into a parcel and empties it again, apart from the pickup point. The
 * list, the draft fields held here and the fee list behind the chosen extras are handed to
 * `useKeptEntries`. When the page loads other extra fees, the parcels are moved over to them.
 */
import { computed, reactive, ref, watch } from 'vue'
import type { PickupParcel } from '@/api/errander'
import type { Amount } from '@/api/wire'
import { useKeptEntries } from '@/base/useKeptEntries'
import { chosenFees, extrasObstacle, extrasText } from '@/common/errand/extra-fees'
import { boundTip } from '@/common/errand/fees'
import { movedExtras, parcelLines, parcelsObstacle } from '@/common/errand/parcels'
import type { ExtraFees } from '@/common/errand/settings'
import type { ErrandForm } from '@/common/errand/useErrandForm'
import { addressLine } from '@/components/address-select-modal/address-option'
import {
  keptPictures,
  type PickedFile,
  uploadedFiles,
  uploadObstacle,
} from '@/components/image-upload-drag/picked-files'
import { shieldLastTap } from '@/platform/second-tap'
import { showModal, showToast } from '@/utils/toast'

/** The parcels of an order, and the one that is being added: it stands until it is added, sheet open or not. */
export function useParcels({ page, settings, pickup, hasStations, extras }: ErrandForm) {
  const parcels = ref<PickupParcel[]>([])
  /** The list that the parcels' extras were chosen from */
  const offered = ref<ExtraFees[]>([])
  const isOpen = ref(false)
  const note = ref('')
  const pictures = ref<PickedFile[]>([])
  const tips = ref<Amount>('')
  useKeptEntries(reactive({ parcels, offered, note, pictures: keptPictures(pictures), tips }), 'parcels')
  watch(page.data, loaded => {
    // Compared by content, as a fresh load brings new objects even when the fees are the same.
    if (!loaded || JSON.stringify(loaded.extraFees) === JSON.stringify(offered.value)) return
    // Needs the former list to read the old choices, so `offered` may only be replaced afterwards.
    parcels.value = parcels.value.map(parcel => movedExtras(parcel, offered.value, loaded.extraFees))
    offered.value = loaded.extraFees
  })

  /** False when the tip was out of bounds: the user hears of the new one. */
  function settleTip() {
    const { tip } = settings.value
    // An empty tip passes here; whether one is required shows in `obstacle`, where empty counts as
    // 0 and fails against a `min` of, say, 2.
    if (!tip || tips.value === '') return true
    const bounded = boundTip(tips.value, tip, tip.name)
    tips.value = bounded.tip
    if (bounded.notice) showToast({ title: bounded.notice })
    return !bounded.notice
  }

  // Checks the draft only; the `obstacle` that is returned below checks the parcels already in the
  // list. A missing station is told in a dialog, the rest in a toast.
  function obstacle() {
    const { tip, extraFees } = settings.value
    if (tip && Number(tips.value) < tip.min) return { toast: `小费不能低于${tip.min}元` }
    if (hasStations.value && !pickup.chosen.value) return { dialog: '请选择站点' }
    if (!note.value.trim()) return { toast: '描述必填' }
    return { toast: extrasObstacle(extraFees, extras.value) || uploadObstacle(pictures.value) }
  }

  function add() {
    // Stops even though the tip has just been corrected, so the user sees the new amount before
    // adding the parcel with it.
    if (!settleTip()) return
    const { toast, dialog } = obstacle()
    if (dialog) return void showModal({ title: '提示', content: dialog })
    if (toast) return void showToast({ title: toast })

    const { id = '', address = '', number = '', username = '', mobile = '' } = pickup.point.value ?? {}
    // 1 for a chosen station, 0 when stations exist but none is chosen, empty where there are no
    // stations at all.
    const address_type = hasStations.value ? Number(Boolean(pickup.station.value)) : ''
    const parcel: PickupParcel = {
      extraFee: extrasText(extras.value),
      buyAddressId: id,
      address_type,
      tips: tips.value,
      images: uploadedFiles(pictures.value).map(({ uri }) => uri),
      note: note.value,
      addressObj: {
        address: addressLine({ address, number }),
        username,
        mobile,
        address_type,
        address_id: id,
      },
      extraFeeText: chosenFees(settings.value.extraFees, extras.value).map(fee => ({ ...fee, select: true })),
    }
    parcels.value = [...parcels.value, parcel]
    // `extras` belongs to the errand form, so it has to be emptied here too, or the next parcel
    // would start with this one's choices.
    extras.value = {}
    note.value = ''
    pictures.value = []
    tips.value = ''
    isOpen.value = false
  }

  return {
    parcels,
    lines: computed(() => parcelLines(settings.value, parcels.value)),
    isOpen,
    note,
    pictures,
    tips,
    obstacle: () => parcelsObstacle(settings.value.extraFees, parcels.value),
    settleTip,
    add,
    remove: (index: number) => {
      parcels.value = parcels.value.toSpliced(index, 1)
      shieldLastTap()
    },
    // Drops the parcels and the tip; the note and pictures of the draft stay.
    clear: () => {
      parcels.value = []
      tips.value = ''
    },
  }
}

export type Parcels = ReturnType<typeof useParcels>

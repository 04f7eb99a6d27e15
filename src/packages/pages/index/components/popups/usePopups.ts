import { computed, onScopeDispose, ref, shallowRef } from 'vue'
import {
  getProxyArea,
  getRedpacketApi,
  getStartPageDataApi,
  type ServiceArea,
  type SkyRedpacket,
  type SkyRedpackets,
  type StartPageAds,
  type StartPageRedpacket,
  type StartPageRedpackets,
} from '@/api/home'
import { aside } from '@/base/aside'
import { useOwnPage } from '@/base/useOwnPage'
import { appEvents } from '@/common/events'
import { remindOfUnpaidTray } from '@/common/order/unpaid-tray'
import type { AdPicture } from '@/components/home-ad-swiper/HomeAdSwiper.vue'
import { onHide, onShow, usePage } from '@/platform/page-hooks'
import { listOf, recordOf } from '@/platform/shape'
import { getStorageSync } from '@/platform/storage'
import { isLoggedIn } from '@/utils/auth'
import { getUserInfoFromCache } from '@/utils/user-cache'
import { shuffle } from '../home/useHomeStores'

export interface StartRedpackets {
  topImage: string
  background?: string
  packets: StartPageRedpacket[]
}

type Popup = 'region' | 'ads' | 'redpackets' | 'sky'
const ORDER: Popup[] = ['region', 'ads', 'redpackets', 'sky']
const MOST_PACKETS = 3
const FAILURE = '[home-page]获取弹窗数据失败'

const areRedpackets = listOf(recordOf<SkyRedpacket>({}))

const isOn = (answer: StartPageAds | StartPageRedpackets) => Boolean(answer.params?.status)

/** What greets the user on the home, one after another. */
export function usePopups() {
  const waiting = ref(new Set<Popup>())
  // A popup belongs to the home: it waits while another page or another tab is open.
  const page = usePage()
  const isHomeShown = ref(page.shown && useOwnPage().isInFront())
  onShow(() => {
    isHomeShown.value = true
    // A guest's red packets are not yet the user's who has logged in since.
    if (waiting.value.has('sky') && !sky.value.uid && isLoggedIn()) run(loadSky)
  })
  onHide(() => {
    isHomeShown.value = false
  })
  /** All have been answered: none is pushed away by one that came later. */
  const isSettled = ref(false)
  const current = computed(() =>
    isHomeShown.value && isSettled.value ? ORDER.find(popup => waiting.value.has(popup)) : undefined,
  )
  const areas = shallowRef<ServiceArea[]>([])
  const ads = shallowRef<AdPicture[]>([])
  const redpackets = shallowRef<StartRedpackets>({ topImage: '', packets: [] })
  const sky = shallowRef<SkyRedpackets>({ uid: 0, activity_name: '' })

  /** An answer that a newer load has overtaken is dropped. */
  let startPageRun = 0
  let skyRun = 0

  async function loadAreas() {
    if (getStorageSync('chooseCurrentAddress')) return
    areas.value = (await aside(getProxyArea(), [], FAILURE)).filter(({ map }) => map)
    if (areas.value.length > 1) waiting.value.add('region')
  }

  async function loadStartPage() {
    const current = ++startPageRun
    const [first, second] = await Promise.all([
      aside<StartPageAds, StartPageAds>(getStartPageDataApi(1), {}, FAILURE),
      aside<StartPageRedpackets, StartPageRedpackets>(getStartPageDataApi(2), {}, FAILURE),
    ])
    if (current !== startPageRun) return
    ads.value = Object.values(first.data ?? {}).map(({ imgUrl, pagePath }) => ({
      image: imgUrl,
      link: pagePath ?? '',
    }))
    redpackets.value = {
      topImage: second.page?.image ?? '',
      background: second.page?.sharemodal?.backgroundColor,
      packets: shuffle(Object.values(second.redpackets ?? {})).slice(0, MOST_PACKETS),
    }
    if (isOn(first) && ads.value.length) waiting.value.add('ads')
    if (isOn(second) && redpackets.value.packets.length) waiting.value.add('redpackets')
  }

  /** The server's red packets after those that an invitation brought. */
  async function loadSky() {
    const granted = getStorageSync('redpacket_data', areRedpackets) ?? []
    const current = ++skyRun
    // What an invitation brought is shown whatever the server says.
    const uid = Number(getUserInfoFromCache()?.uid) || 0
    const answer = await aside<SkyRedpackets, SkyRedpackets>(getRedpacketApi(), { uid }, FAILURE)
    if (current !== skyRun) return
    const packets = [...granted, ...(answer.redpackets ?? [])]
    sky.value = { ...answer, redpackets: packets }
    if (packets.length || answer.tuangouquan?.length) waiting.value.add('sky')
    else waiting.value.delete('sky')
  }

  const run = (part: () => Promise<void>) => part().catch(error => console.warn(FAILURE, error))

  /** Another load doesn't ask again while the question stands. */
  let isReminding = false
  async function remind() {
    if (isReminding) return
    isReminding = true
    await remindOfUnpaidTray(page).finally(() => {
      isReminding = false
    })
  }

  /** With every load of the home; the rest is asked for once. */
  async function load(...others: Promise<void>[]) {
    run(remind)
    isSettled.value = false
    await Promise.all([...others, run(loadStartPage), run(loadSky)])
    isSettled.value = true
  }
  load(run(loadAreas))
  onScopeDispose(appEvents.on('redpacketsWon', () => run(loadSky)))

  const close = (popup: Popup) => waiting.value.delete(popup)

  return { current, areas, ads, redpackets, sky, load, close }
}

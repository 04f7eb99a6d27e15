import { computed, ref, shallowRef } from 'vue'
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
import { getAbnormalOrderApi } from '@/api/tray'
import { onHide, onShow, usePage } from '@/platform/page-hooks'
import { getStorageSync } from '@/platform/storage'
import { isLoggedIn } from '@/utils/auth'
import { navPage } from '@/utils/route'
import { showModal } from '@/utils/toast'
import { shuffle } from '../home/useHomeStores'

export interface AdPicture {
  image: string
  link: string
}

export interface StartRedpackets {
  topImage: string
  background?: string
  packets: StartPageRedpacket[]
}

type Popup = 'region' | 'ads' | 'redpackets' | 'sky'
const ORDER: Popup[] = ['region', 'ads', 'redpackets', 'sky']
const MOST_PACKETS = 3

const isOn = (answer: StartPageAds | StartPageRedpackets) => Boolean(Number(answer.params?.status))

/** What greets the user on the home, one after another. */
export function usePopups() {
  const waiting = ref(new Set<Popup>())
  // A popup belongs to the home: it waits while another page is open.
  const isPageShown = ref(usePage().shown)
  onShow(() => {
    isPageShown.value = true
  })
  onHide(() => {
    isPageShown.value = false
  })
  const current = computed(() =>
    isPageShown.value ? ORDER.find(popup => waiting.value.has(popup)) : undefined,
  )
  const areas = shallowRef<ServiceArea[]>([])
  const ads = shallowRef<AdPicture[]>([])
  const redpackets = shallowRef<StartRedpackets>({ topImage: '', packets: [] })
  const sky = shallowRef<SkyRedpackets>({ uid: 0, activity_name: '' })

  async function loadAreas() {
    if (getStorageSync('chooseCurrentAddress')) return
    areas.value = (await getProxyArea()).filter(({ map }) => map)
    if (areas.value.length > 1) waiting.value.add('region')
  }

  async function loadStartPage() {
    const [first, second] = await Promise.all([getStartPageDataApi(1), getStartPageDataApi(2)])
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
    const granted = getStorageSync<SkyRedpacket[]>('redpacket_data') ?? []
    const answer = await getRedpacketApi()
    const packets = [...granted, ...(answer.redpackets ?? [])]
    sky.value = { ...answer, redpackets: packets }
    if (packets.length || answer.tuangouquan?.length) waiting.value.add('sky')
  }

  async function remindOfUnpaidTray() {
    if (!isLoggedIn() || !(await getAbnormalOrderApi()).data) return
    const opens = await showModal({
      title: '订单未支付',
      content: '您有订单未支付，请前往订单详情进行支付！',
      confirmText: '前往支付',
      showCancel: true,
    })
    if (opens) navPage('/tray-page/order/orderDetail')
  }

  function load() {
    for (const part of [loadAreas, loadStartPage, loadSky, remindOfUnpaidTray])
      part().catch(error => console.warn('[home-page]获取弹窗数据失败', error))
  }

  const close = (popup: Popup) => waiting.value.delete(popup)

  return { current, areas, ads, redpackets, sky, load, close }
}

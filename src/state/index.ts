import { reactive, readonly } from 'vue'
import { defaultSkin } from './default-skin'

export interface ThemeEntry {
  name: string
  color: string
}

interface CentralState {
  /** The label before every price. */
  currencyUnit: string
  /** 0: the platform app, 1: the single-store mode. */
  appMode: 0 | 1
  /** Style text that page roots bind: the theme's colour variables. */
  skin: string
}

const central = reactive<CentralState>({
  currencyUnit: 'RM',
  appMode: 0,
  skin: toSkin(defaultSkin),
})

function toSkin(list: ThemeEntry[]) {
  return list.map(({ name, color }) => `${name}:${color}`).join(';')
}

export const state = readonly(central)

export function skinPeeler(list: ThemeEntry[] = []) {
  central.skin = toSkin(list)
}

/** An answer without a label keeps the one in use: a price never stands without its currency. */
export function updateCurrencyUnit(label?: string) {
  if (label) central.currencyUnit = label
}

/** Signals between pages that are open at the same time; gone with the process. */
export const globalData = reactive({
  isClick: false,
  isAddAddress: false,
  position: [] as number[],
  isChangeAddress: false,
})

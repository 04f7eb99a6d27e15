import { type MaybeRefOrGetter, toValue } from 'vue'
import { getTableShoppingCardApi } from '@/api/order/create'
import type { Id } from '@/api/wire'
import { aside } from '@/base/aside'
import { useOwnPage } from '@/base/useOwnPage'
import { isNumber, isText, recordOf } from '@/platform/shape'
import { readTableWord, useTableWord } from './useTableWord'

const isNoted = recordOf<{ note: string }>({ note: isText })
const isHeard = recordOf<{ orders: number; note: string }>({ orders: isNumber, note: isText })

/**
 * Another guest may order what the table has chosen while somebody still writes a remark: an allergy must not go
 * unsaid. Each remark is told about once.
 */
export function useUnsentNote(table: MaybeRefOrGetter<{ sid: Id; table_id: Id }>) {
  const own = useOwnPage()
  const noteIn = (word: 'words' | 'ordered') => readTableWord(toValue(table), word, isNoted)?.note ?? ''
  /** How often the table had ordered when this phone last looked, and the remark that was told about */
  const heard = useTableWord(table, 'heard', isHeard, () => ({ orders: 0, note: '' }))

  function tellUnsentNote(orders: number) {
    const note = noteIn('words')
    const ordered = noteIn('ordered')
    const isLeftBehind = orders > heard.value.orders && ![ordered, heard.value.note, ''].includes(note)
    heard.value = { orders, note: isLeftBehind ? note : heard.value.note }
    if (!isLeftBehind) return
    // Behind what the other guest has said
    const unsent = ordered ? note.replace(`${ordered}，`, '') : note
    own.ask({ title: '提示', content: `同桌已经下单，您的备注没有随单提交，请告知店员：${unsent}` })
  }

  /** For pages that don't show what the table has ordered */
  async function lookForOrders() {
    if (noteIn('words') === noteIn('ordered')) return
    const card = await aside(getTableShoppingCardApi(toValue(table)), undefined, '[cart]获取已下单菜品失败')
    if (card) tellUnsentNote(card.batch.length)
  }

  return { tellUnsentNote, lookForOrders }
}

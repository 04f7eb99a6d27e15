/*
 * Checks the star's value and the types sent, first for two taps at once and then for a refusal.
 */
import { expect, it, vi } from 'vitest'
import { useFavourite } from './useFavourite'

vi.mock('@/utils/login-page', () => ({ requireLogin: () => true }))
vi.mock('@/utils/toast')

it('tells the server of every tap, however quick, and turns back when it refuses', async () => {
  vi.spyOn(console, 'error').mockReturnValue()
  const tell = vi.fn(async () => {})
  const { is_favorite, favorite } = useFavourite(() => false, tell, { log: '' })
  // Both calls reach their await before either answer: false turns true and sends 1, true turns
  // false and sends 2.
  await Promise.all([favorite(), favorite()])
  expect(tell.mock.calls).toEqual([[1], [2]])
  expect(is_favorite.value).toBe(false)

  tell.mockRejectedValueOnce(new Error('refused'))
  await favorite()
  expect(is_favorite.value).toBe(false)
})

/*
 * Replaces the toast calls with recording mocks that show nothing; `showLoading` still returns a
 * function to call.
 */
import { vi } from 'vitest'

export const showToast = vi.fn()
export const showModal = vi.fn()
export const showLoading = vi.fn(() => vi.fn())
export const isToastStanding = vi.fn(() => false)

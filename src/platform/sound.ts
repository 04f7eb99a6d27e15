import { onScopeDispose, ref } from 'vue'
import { onHide, onShow } from './page-hooks'

/** Plays a short sound once; a phone that keeps silent is no failure. */
export function playSound(url: string) {
  new Audio(url).play().catch(error => console.warn('[sound]播放失败', error))
}

/**
 * Music that plays on as long as its page is in front. A browser may refuse sound before the first tap,
 * so `isPlaying` follows the player itself.
 */
export function useMusic(url: string) {
  const player = new Audio(url)
  player.loop = true
  const isPlaying = ref(false)
  player.onplaying = () => {
    isPlaying.value = true
  }
  player.onpause = () => {
    isPlaying.value = false
  }
  let isWanted = true

  const play = () => player.play().catch(error => console.warn('[sound]播放失败', error))
  function toggle() {
    isWanted = !isPlaying.value
    if (isWanted) play()
    else player.pause()
  }
  onShow(() => {
    if (isWanted) play()
  })
  onHide(() => player.pause())
  onScopeDispose(() => {
    player.pause()
    player.removeAttribute('src')
  })

  return { isPlaying, toggle }
}

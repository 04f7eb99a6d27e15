import { createApp, h, reactive } from 'vue'

// The measure of the machine: the same steps on a page that has nothing but Vue.
const state = reactive({ menu: false, count: 0 })
const row = (name: string, attributes = {}) => h('p', { style: 'height:100px;margin:0', ...attributes }, name)

createApp(() =>
  state.menu
    ? h('main', { id: 'menu', style: 'height:100vh;overflow:auto' }, [
        h('button', { id: 'plus', onClick: () => state.count++ }, '+'),
        h('b', { id: 'count' }, state.count),
        ...Array.from({ length: 500 }, (_, index) => row(`菜 ${index}`, { class: 'row' })),
      ])
    : row('店', { id: 'store', onClick: () => Object.assign(state, { menu: true }) }),
).mount('#app')

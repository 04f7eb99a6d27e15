/*
 * Feeds addressesOf with build settings and a page location for each way the app is shown, and
 * compares the whole set of addresses.
 */
import { expect, it } from 'vitest'
import { addressesOf } from './addresses'

const SERVER = 'https://api.example.my'
const ANDROID = { origin: 'https://localhost', pathname: '/' }
const IPHONE = { origin: 'capacitor://localhost', pathname: '/' }
/**
 * What follows from SERVER alone; web is left out because it also depends on the page.
 */
const atServer = {
  server: `${SERVER}/`,
  pictures: `${SERVER}/static/`,
  storeLockers: 'wss://api.example.my/ws/lock',
  courierLockers: 'wss://api.example.my/ws/third-lock',
  tableCarts: 'wss://api.example.my/ws/table-cart',
}

// The iPhone row sets the server with a closing slash and the Android row without, yet both end in
// exactly one. A web address of its own is kept as written. With VITE_WSS_URL alone, the table
// carts move while both lockers stay at the server.
it.each([
  [
    'in a browser, from the server that delivers it',
    {},
    { origin: 'http://localhost:5173', pathname: '/' },
    {
      server: 'http://localhost:5173/',
      pictures: 'http://localhost:5173/static/',
      web: 'http://localhost:5173/',
      storeLockers: 'ws://localhost:5173/ws/lock',
      courierLockers: 'ws://localhost:5173/ws/third-lock',
      tableCarts: 'ws://localhost:5173/ws/table-cart',
    },
  ],
  [
    'in a browser, from a folder of another server',
    { VITE_BASE_URL: SERVER },
    { origin: 'https://www.example.my', pathname: '/app/' },
    { ...atServer, web: 'https://www.example.my/app/' },
  ],
  ['on Android', { VITE_BASE_URL: SERVER }, ANDROID, { ...atServer, web: `${SERVER}/` }],
  ['on an iPhone', { VITE_BASE_URL: `${SERVER}/` }, IPHONE, { ...atServer, web: `${SERVER}/` }],
  [
    'with addresses of their own',
    {
      VITE_BASE_URL: SERVER,
      VITE_STATIC_URL: 'https://cdn.example.my',
      VITE_WEB_URL: 'https://app.example.my',
      VITE_WSS_URL: 'wss://tables.example.my',
    },
    IPHONE,
    {
      ...atServer,
      pictures: 'https://cdn.example.my/',
      web: 'https://app.example.my',
      tableCarts: 'wss://tables.example.my',
    },
  ],
])('reaches the platform %s', (_, settings, page, addresses) => {
  expect(addressesOf(settings, page)).toEqual(addresses)
})

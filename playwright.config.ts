import { defineConfig } from '@playwright/test'

const [appPort = 4173, galleryPort = 4174] = (process.env.TEST_PORTS ?? '')
  .split(',')
  .filter(Boolean)
  .map(Number)
const origin = (port: number) => `http://localhost:${port}`
const server = (port: number, ...options: string[]) => ({
  command: ['node --import tsx server/main.ts', ...options].join(' '),
  url: origin(port),
  env: { PORT: String(port), HOST: '127.0.0.1' },
  reuseExistingServer: false,
  timeout: 180_000,
})

export default defineConfig({
  // A busy machine is slow, not wrong.
  timeout: 180_000,
  expect: { timeout: 30_000 },
  reporter: 'list',
  fullyParallel: true,
  // Nothing needs it; a machine that stalls for a minute may. The report then names the test.
  retries: 1,
  workers: '100%',
  use: {
    viewport: { width: 390, height: 844 },
    isMobile: true,
    hasTouch: true,
    locale: 'zh-CN',
    timezoneId: 'Asia/Kuala_Lumpur',
    geolocation: { latitude: 3.1478, longitude: 101.7137 },
    permissions: ['geolocation'],
    launchOptions: { executablePath: process.env.CHROMIUM_PATH },
    // Recording takes as much of the machine as the tests do.
    trace: 'on-first-retry',
  },
  projects: [
    { name: 'app', testDir: 'tests/app', use: { baseURL: origin(appPort) } },
    { name: 'phone', testDir: 'tests/phone', use: { baseURL: origin(appPort) } },
    { name: 'gallery', testDir: 'tests/gallery', use: { baseURL: origin(galleryPort) } },
  ],
  webServer: [server(appPort, '--dist'), server(galleryPort)],
})

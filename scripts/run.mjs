// The project's commands. Each brings what is missing first, so that a fresh clone needs no other step.
import { spawn, spawnSync } from 'node:child_process'
import { createHash } from 'node:crypto'
import { existsSync, readFileSync, writeFileSync } from 'node:fs'
import { createServer } from 'node:net'
import { delimiter, join } from 'node:path'

const LOCK_MARK = 'node_modules/.installed-lock'
const BROWSERS = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable']

const commands = {
  start: args => run('tsx', 'server/main.ts', ...args),
  server: args => run('tsx', 'server/main.ts', '--api', ...args),
  build,
  bench: async args => {
    await build()
    process.env.CHROMIUM_PATH = findBrowser()
    await run('tsx', 'scripts/bench/index.ts', ...args)
  },
  test,
}

async function build() {
  await run('vite', 'build')
  await run('tsx', 'scripts/first-load.ts')
}

async function test() {
  await run('vue-tsc', '--noEmit')
  await run('biome', 'check', '--error-on-warnings')
  await run('vitest', 'run')
  await build()
  process.env.CHROMIUM_PATH = findBrowser()
  process.env.TEST_PORTS = (await Promise.all([freePort(), freePort()])).join()
  await run('playwright', 'test')
}

function installPackages() {
  const lock = createHash('sha256').update(readFileSync('package-lock.json')).digest('hex')
  if (existsSync(LOCK_MARK) && readFileSync(LOCK_MARK, 'utf8') === lock) return
  const { status } = spawnSync('npm', ['ci', '--no-audit', '--no-fund'], {
    stdio: 'inherit',
    shell: process.platform === 'win32',
  })
  if (status !== 0) process.exit(status ?? 1)
  writeFileSync(LOCK_MARK, lock)
}

function findBrowser() {
  if (process.env.CHROMIUM_PATH) return process.env.CHROMIUM_PATH
  const found = browserOnPath()
  if (found) return found
  if (process.getuid?.() === 0 && spawnSync('apt-get', ['--version']).status === 0) {
    console.log('Installing Chromium for the browser tests')
    spawnSync('apt-get', ['update'], { stdio: 'ignore' })
    spawnSync('apt-get', ['install', '-y', 'chromium', 'fonts-noto-cjk'], { stdio: 'inherit' })
  }
  const installed = browserOnPath()
  if (installed) return installed
  console.error('The browser tests need Chromium: put it on PATH or name it in CHROMIUM_PATH.')
  process.exit(1)
}

const browserOnPath = () =>
  (process.env.PATH ?? '')
    .split(delimiter)
    .flatMap(folder => BROWSERS.map(name => join(folder, name)))
    .find(existsSync)

const freePort = () =>
  new Promise(resolve => {
    const server = createServer().listen(0, () => {
      const { port } = server.address()
      server.close(() => resolve(port))
    })
  })

function run(tool, ...args) {
  return new Promise(resolve => {
    const child = spawn(join('node_modules', '.bin', tool), args, {
      stdio: 'inherit',
      shell: process.platform === 'win32',
    })
    child.on('exit', code => (code === 0 ? resolve() : process.exit(code ?? 1)))
  })
}

const [name, ...args] = process.argv.slice(2)
installPackages()
await commands[name](args)

// The project's commands. Each brings what is missing first, so that a fresh clone needs no other step.
import { spawn, spawnSync } from 'node:child_process'
import { existsSync, readFileSync } from 'node:fs'
import { createServer } from 'node:net'
import { delimiter, join } from 'node:path'

const SERVER = ['--import', 'tsx', 'server/main.ts']
/** What npm itself has noted about the installed packages */
const INSTALLED = 'node_modules/.package-lock.json'
const SIGNALS = ['SIGINT', 'SIGTERM', 'SIGHUP']
const BROWSERS = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable']

const commands = {
  start: args => runProgram(process.execPath, [...SERVER, ...args], 'ipc'),
  server: args => runProgram(process.execPath, [...SERVER, '--api', ...args], 'ipc'),
  build,
  bench: async args => {
    findBrowser()
    await build()
    await run('tsx', 'scripts/bench/index.ts', ...args)
  },
  test,
}

async function build() {
  await run('vite', 'build')
  await run('tsx', 'scripts/first-load.ts')
}

async function test() {
  findBrowser()
  await run('biome', 'check', '--error-on-warnings')
  // The type check takes long and only one core.
  await Promise.all([
    run('vue-tsc', '--noEmit'),
    run('vite', 'build', '--mode', 'phone-tests', '--outDir', '.cache/phone', '--logLevel', 'warn'),
    build().then(() => run('vitest', 'run')),
  ])
  process.env.TEST_PORTS = (await Promise.all([freePort(), freePort()])).join()
  await run('playwright', 'test')
}

function installPackages() {
  if (isInstalled()) return
  const { status } = spawnSync('npm', ['ci', '--no-audit', '--no-fund'], {
    stdio: 'inherit',
    shell: process.platform === 'win32',
  })
  if (status !== 0) process.exit(status ?? 1)
}

/** Packages for other systems are optional and missing here. */
function isInstalled() {
  if (!existsSync(INSTALLED)) return false
  const packagesOf = file => JSON.parse(readFileSync(file, 'utf8')).packages
  const { '': _, ...wanted } = packagesOf('package-lock.json')
  const installed = packagesOf(INSTALLED)
  return Object.entries(wanted).every(([path, { version, optional }]) =>
    installed[path] ? installed[path].version === version : optional,
  )
}

/** Names the browser in CHROMIUM_PATH; without a name Playwright takes its own. */
function findBrowser() {
  if (process.env.CHROMIUM_PATH || nameBrowserOnPath()) return
  if (process.getuid?.() === 0 && spawnSync('apt-get', ['--version']).status === 0) {
    console.log('Installing Chromium for the browser tests')
    spawnSync('apt-get', ['update'], { stdio: 'ignore' })
    spawnSync('apt-get', ['install', '-y', 'chromium', 'fonts-noto-cjk'], { stdio: 'inherit' })
  }
  if (nameBrowserOnPath()) return
  const { status } = spawnSync(
    process.execPath,
    ['node_modules/@playwright/test/cli.js', 'install', '--only-shell', 'chromium'],
    { stdio: 'inherit' },
  )
  if (status === 0) return
  console.error('The browser tests need Chromium: put it on PATH or name it in CHROMIUM_PATH.')
  process.exit(1)
}

function nameBrowserOnPath() {
  const found = (process.env.PATH ?? '')
    .split(delimiter)
    .flatMap(folder => BROWSERS.map(name => join(folder, name)))
    .find(existsSync)
  if (found) process.env.CHROMIUM_PATH = found
  return found
}

const freePort = () =>
  new Promise(resolve => {
    const server = createServer().listen(0, () => {
      const { port } = server.address()
      server.close(() => resolve(port))
    })
  })

const run = (tool, ...args) => runProgram(join('node_modules', '.bin', tool), args)

/** Whatever ends this command ends its programs; with a channel ("ipc") a program hears even a kill. */
function runProgram(program, args, ...channel) {
  return new Promise(resolve => {
    const child = spawn(program, args, {
      stdio: ['inherit', 'inherit', 'inherit', ...channel],
      shell: process.platform === 'win32' && program !== process.execPath,
    })
    const stop = signal => child.kill(signal)
    // One that fails ends those beside it.
    const end = () => child.kill()
    for (const signal of SIGNALS) process.on(signal, stop)
    process.on('exit', end)
    child.on('exit', code => {
      for (const signal of SIGNALS) process.off(signal, stop)
      process.off('exit', end)
      if (code === 0) resolve()
      else process.exit(code ?? 1)
    })
  })
}

/**
 * npm starts a shell that starts this command. A signal to npm ends the one or the other and is never
 * heard here, so both are watched.
 */
function endWithNpm() {
  if (!process.env.npm_lifecycle_event || process.platform === 'win32') return
  const { stdout } = spawnSync('ps', ['-o', 'ppid=,comm=', '-p', String(process.ppid)], { encoding: 'utf8' })
  const [, npm, command = ''] = /(\d+) +(.+)/.exec(stdout ?? '') ?? []
  const callers = command.endsWith('sh') ? [process.ppid, Number(npm)] : [process.ppid]
  const check = () => {
    try {
      for (const caller of callers) process.kill(caller, 0)
    } catch {
      process.kill(process.pid, 'SIGTERM')
    }
  }
  setInterval(check, 500).unref()
}

const [major, minor] = process.versions.node.split('.').map(Number)
if (major < 20 || (major === 20 && minor < 19)) {
  console.error(`Velnora needs Node 20.19 or later; this is ${process.versions.node}.`)
  process.exit(1)
}
const [name, ...args] = process.argv.slice(2)
installPackages()
endWithNpm()
await commands[name](args)

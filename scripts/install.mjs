import { spawnSync } from 'node:child_process'
import { existsSync, readFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'

export const projectFolder = fileURLToPath(new URL('..', import.meta.url))

const isWindows = process.platform === 'win32'

/** Runs a command in the project's folder with its output on this terminal; true when it succeeded. */
export function run(command, ...values) {
  return spawnSync(command, values, { cwd: projectFolder, stdio: 'inherit', shell: isWindows }).status === 0
}

/** Brings the packages in when there are none yet, or when they aren't those of package-lock.json. */
export function installPackages() {
  if (isInstalled()) return
  console.log('Installing the packages of package-lock.json…')
  if (run('npm', 'ci', '--no-audit', '--no-fund', '--loglevel=error')) return
  console.error('The packages could not be installed. Is the npm registry in reach?')
  process.exit(1)
}

/** npm notes in node_modules what it has installed. Dates would mislead: a checkout gives every file a new one. */
function isInstalled() {
  const notes = `${projectFolder}/node_modules/.package-lock.json`
  if (!existsSync(notes)) return false
  const installed = packagesOf(notes)
  return Object.entries(packagesOf(`${projectFolder}/package-lock.json`)).every(([folder, wanted]) => {
    const isElsewhere = (wanted.optional || wanted.devOptional || wanted.peer) && !installed[folder]
    return folder === '' || isElsewhere || installed[folder]?.version === wanted.version
  })
}

function packagesOf(file) {
  return JSON.parse(readFileSync(file, 'utf8')).packages
}

import { readFile } from 'node:fs/promises'
import { fileURLToPath } from 'node:url'
import type { Plugin } from 'vite'

const library = fileURLToPath(import.meta.resolve('@ionic/vue'))
const iconLibrary = fileURLToPath(import.meta.resolve('ionicons/icons'))
const prefix = 'ionic-component:'

const componentText = /^const (Ion\w+) = \/\*@__PURE__\*\/ (define\w*Container)\((.*?)\);$/gms
const elementImport = /^import \{ defineCustomElement(?: as (\S+))? \} from '(.+?)';$/gm
const iconText = /^(?:export )?const (\w+) = ("data:.*");?$/gm
const importFrom = (name: string) => new RegExp(`import\\s*\\{([^}]*)\\}\\s*from\\s*["']${name}["'];?`, 'g')

/** The components that only wrap an element, each as a module of its own. */
async function readComponents(): Promise<Map<string, string>> {
  const text = await readFile(library, 'utf8')
  const elements = new Map(
    [...text.matchAll(elementImport)].map(([, alias = 'defineCustomElement', path]) => [alias, path]),
  )
  return new Map(
    [...text.matchAll(componentText)].map(([, name, define, values]) => {
      const element = /defineCustomElement[$\w]*/.exec(values)![0]
      const code = `import { ${define} } from '@ionic/vue'
import { defineCustomElement } from '${elements.get(element)}'
export const ${name} = /*@__PURE__*/ ${define}(${values.replace(element, () => 'defineCustomElement')})`
      return [name, code]
    }),
  )
}

async function readIcons(): Promise<Map<string, string>> {
  const text = await readFile(iconLibrary, 'utf8')
  return new Map([...text.matchAll(iconText)].map(([, name, picture]) => [name, picture]))
}

/** What a list of imports names: the name there and the name here. */
const namesOf = (list: string) =>
  list
    .split(',')
    .map((entry) => entry.trim().split(/\s+as\s+/))
    .filter(([name]) => name)
    .map(([name, own = name]) => ({ name, own }))

/**
 * Ionic's Vue components stand in one file, and its icons in another, so that the first screen would load those of every
 * other screen with its own. In a build each screen takes its components one by one, and holds its icons itself.
 */
export function splitIonic(): Plugin {
  let components: Map<string, string>
  let icons: Map<string, string>
  return {
    name: 'split-ionic',
    apply: 'build',
    enforce: 'post',
    async buildStart() {
      ;[components, icons] = await Promise.all([readComponents(), readIcons()])
      if (!components.size || !icons.size)
        this.error('Ionic’s components and icons are written in another way')
    },
    resolveId: (id) => (id.startsWith(prefix) ? `\0${id}` : undefined),
    load: (id) => (id.startsWith(`\0${prefix}`) ? components.get(id.slice(prefix.length + 1)) : undefined),
    transform(code, id) {
      if (id.split('?')[0] === library) {
        return { code: `${code}\nexport { defineContainer, defineOverlayContainer }`, map: null }
      }
      if (id.includes('node_modules') || id.startsWith('\0') || !code.includes('ionic')) return undefined
      const split = code
        .replace(importFrom('@ionic/vue'), (_, list: string) =>
          namesOf(list)
            .map(({ name, own }) => {
              const module = components.has(name) ? prefix + name : '@ionic/vue'
              return `import { ${name} as ${own} } from '${module}';`
            })
            .join(' '),
        )
        .replace(importFrom('ionicons/icons'), (_, list: string) =>
          namesOf(list)
            .map(
              ({ name, own }) =>
                `const ${own} = ${icons.get(name) ?? this.error(`There is no icon "${name}"`)};`,
            )
            .join(' '),
        )
      return { code: split, map: null }
    },
  }
}

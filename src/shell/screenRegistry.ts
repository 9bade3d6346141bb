import type { Component } from 'vue'
import type { RouteLocationNormalizedLoaded } from 'vue-router'

/** Every classic screen and modal, found by its path below `templates/` and loaded when it first opens. */
const templates = import.meta.glob<{ default: Component }>('../templates/**/*.vue')

const fileOf = (name: string) => `../templates/${name}.vue`

export async function loadTemplate(name: string): Promise<Component> {
  const load = templates[fileOf(name)]
  if (!load) throw new Error(`There is no screen named "${name}"`)
  return (await load()).default
}

type Address = Pick<RouteLocationNormalizedLoaded, 'meta' | 'params'>

const chosen = new Map<string, Component>()

function templateAt({ meta, params }: Address): string {
  const template = meta.route?.template ?? ''
  return typeof template === 'string' ? template : template(params)
}

/** Loads the screen that an address chooses by its parameters: it has to be there when the address is entered. */
export async function chooseScreen(to: Address): Promise<void> {
  chosen.set(templateAt(to), await loadTemplate(templateAt(to)))
}

export const chosenScreen = (route: Address): Component | undefined => chosen.get(templateAt(route))

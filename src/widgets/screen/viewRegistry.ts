import type { Component } from 'vue'

/** Every view that a screen can show by its name, which is that of its file; loaded when first shown. */
const views = new Map(
  Object.entries(import.meta.glob<{ default: Component }>('../../*/views/*.vue')).map(([file, load]) => [
    file.replace(/^.*\/|\.vue$/g, ''),
    load,
  ]),
)

/** Whether the view is part of the app yet. */
export const hasView = (name: string): boolean => views.has(name)

export async function loadView(name: string): Promise<Component> {
  const load = views.get(name)
  if (!load) throw new Error(`There is no view named "${name}"`)
  return (await load()).default
}

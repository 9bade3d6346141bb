import { folder, personAdd, personRemove } from 'ionicons/icons'

const looks: Record<string, { icon: string; color: string } | undefined> = {
  onboarding: { icon: personAdd, color: '#8ae16b' },
  offboarding: { icon: personRemove, color: '#f05050' },
}

/** How a module shows in the menu: companies write the names of theirs in any mix of cases. */
export function templateLook(name = '') {
  const plain = name.trim().toLowerCase()
  return {
    title: plain.charAt(0).toUpperCase() + plain.slice(1),
    ...(looks[plain] ?? { icon: folder, color: '#b1b9ce' }),
  }
}

import { isIOS } from './device'
import { scriptedOr } from './scriptedPhone'

/** Shows a place in the phone's maps app. */
export const openMaps = scriptedOr('openMaps', (latitude: number, longitude: number): void => {
  const scheme = isIOS() ? 'maps://?q=' : 'geo:0,0?q='
  location.href = `${scheme}${latitude},${longitude}`
})

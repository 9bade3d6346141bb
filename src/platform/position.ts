import { Geolocation } from '@capacitor/geolocation'
import { scriptedOr } from './scriptedPhone'

export interface Position {
  latitude: number
  longitude: number
  /** Metres by which the phone may be wrong. */
  accuracy: number
}

/** Where the phone is now. Fails when the user does not allow it or the phone cannot tell in time. */
export const currentPosition = scriptedOr<() => Promise<Position>>('currentPosition', async () => {
  const { coords } = await Geolocation.getCurrentPosition({
    enableHighAccuracy: true,
    timeout: 5000,
    maximumAge: 2000,
  })
  return { latitude: coords.latitude, longitude: coords.longitude, accuracy: coords.accuracy }
})

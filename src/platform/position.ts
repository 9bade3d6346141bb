import { Capacitor } from '@capacitor/core'
import { Geolocation } from '@capacitor/geolocation'
import { scriptedOr } from './scriptedPhone'

export interface Position {
  latitude: number
  longitude: number
  /** Metres by which the phone may be wrong. */
  accuracy: number
}

const options = { enableHighAccuracy: true, timeout: 5000, maximumAge: 2000 }

const readPosition = ({ coords }: { coords: Position }): Position => ({
  latitude: coords.latitude,
  longitude: coords.longitude,
  accuracy: coords.accuracy,
})

/** Where the phone is now. Fails when the user does not allow it or the phone cannot tell in time. */
export const currentPosition = scriptedOr<() => Promise<Position>>('currentPosition', async () =>
  readPosition(await Geolocation.getCurrentPosition(options)),
)

interface Listener {
  moved(position: Position): void
  failed(): void
}

/**
 * Tells where the phone is, and again whenever it knows better, until the returned function is called. A phone that
 * cannot tell yet goes on trying and says nothing; only a browser, which is asked once, gives up.
 */
export function followPosition({ moved, failed }: Listener): () => void {
  let isFollowing = true
  if (Capacitor.isNativePlatform()) {
    const watch = Geolocation.watchPosition(options, (position) => {
      if (position && isFollowing) moved(readPosition(position))
    })
    watch.catch(() => console.log('The phone does not tell where it is'))
    return () => {
      isFollowing = false
      watch.then((id) => Geolocation.clearWatch({ id })).catch(() => {})
    }
  }
  currentPosition().then(
    (position) => isFollowing && moved(position),
    () => isFollowing && failed(),
  )
  return () => void (isFollowing = false)
}

/** Whether the user has forbidden the app to know where the phone is; he may not have been asked yet. */
export const isPositionForbidden = scriptedOr('isPositionForbidden', async (): Promise<boolean> => {
  const { location, coarseLocation } = await Geolocation.checkPermissions()
  return location === 'denied' && coarseLocation !== 'granted'
})

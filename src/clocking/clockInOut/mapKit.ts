import { getBaseUrl } from '@/core/backendAddress'

/** As much of the map library as is used here. */
interface MapKit {
  init(options: { authorizationCallback(done: (token: string) => void): void }): void
  Coordinate: new (latitude: number, longitude: number) => object
  CoordinateSpan: new (latitude: number, longitude: number) => object
  CoordinateRegion: new (center: object, span: object) => object
  MarkerAnnotation: new (at: object) => object
  Map: new (container: HTMLElement, options: object) => LibraryMap
}

interface LibraryMap {
  region: object
  addAnnotation(annotation: object): void
  removeAnnotation(annotation: object): void
  destroy(): void
}

const address = 'https://cdn.apple-mapkit.com/mk/5.x.x/mapkit.js'

/** The backend vouches for the app; without its word the map stays empty. */
async function authorize(done: (token: string) => void): Promise<void> {
  const reply = await fetch(`${getBaseUrl()}/mapkit-token`)
  if (reply.status !== 200) return
  try {
    const { token } = (await reply.json()) as { token: string }
    done(token)
  } catch {
    console.log('error parsing mapskit token')
  }
}

let library: Promise<MapKit> | undefined

function loadMapKit(): Promise<MapKit> {
  library ??= new Promise((resolve, reject) => {
    const script = document.createElement('script')
    script.src = address
    script.crossOrigin = 'anonymous'
    script.onload = () => {
      const { mapkit } = globalThis as unknown as { mapkit: MapKit }
      mapkit.init({
        authorizationCallback: (done) =>
          void authorize(done).catch(() => console.log('There is no token for the map')),
      })
      resolve(mapkit)
    }
    script.onerror = () => {
      // The network may be back at the next attempt.
      library = undefined
      script.remove()
      reject(new Error('The map library could not be loaded'))
    }
    document.head.append(script)
  })
  return library
}

/** Degrees shown in each direction: some streets around the place. */
const span = 0.003

export interface PhoneMap {
  show(latitude: number, longitude: number): void
  remove(): void
}

/** A still map of the surroundings, with a marker at the place last shown. Fails without a network. */
export async function createMap(container: HTMLElement): Promise<PhoneMap> {
  const mapkit = await loadMapKit()
  const map = new mapkit.Map(container, {
    isZoomEnabled: false,
    isScrollEnabled: false,
    isRotationEnabled: false,
  })
  let marker: object | undefined
  return {
    show(latitude, longitude) {
      const place = new mapkit.Coordinate(latitude, longitude)
      map.region = new mapkit.CoordinateRegion(place, new mapkit.CoordinateSpan(span, span))
      if (marker) map.removeAnnotation(marker)
      marker = new mapkit.MarkerAnnotation(place)
      map.addAnnotation(marker)
    },
    remove: () => map.destroy(),
  }
}

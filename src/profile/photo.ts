import { computed, ref, watch } from 'vue'
import { ComponentCrudService } from '@/core/ComponentCrudService'
import { CrudService } from '@/core/CrudService'
import { eventBus } from '@/core/eventBus'
import { hideLoading, showLoading } from '@/core/loadingOverlay'
import { storedOnce } from '@/core/lostAnswers'
import { rootScope } from '@/core/rootScope'
import type { DocumentEntry, Employee } from '@/core/types'
import { DocumentCacheService } from '@/documents/DocumentCacheService'
import { FileService } from '@/documents/FileService'
import { camera } from '@/platform/camera'
import { webView } from '@/platform/webView'
import { cropPicture } from '@/widgets/pictures/cropPicture'
import { takeOwnRecord } from './ownRecord'

const photoType = { type: 'profile_picture', label: 'Foto de perfil' }

const photoOf = (employee: Employee | undefined): DocumentEntry | undefined =>
  employee?.documents?.findLast(({ type }) => type === photoType.type)

/** A browser keeps pictures by their address, and a new photo has the name of the old one. */
const withVersion = (address: string, { hmac }: DocumentEntry): string =>
  /^https?:.*\?/.test(address) ? `${address}&ts=${encodeURIComponent(hmac)}` : address

/** The employee's own photo. `isNewer` names the file as the newer views do. */
export function ownPhoto({ isNewer }: { isNewer: boolean }) {
  const photo = computed(() => photoOf(rootScope.employee))
  /** The session may have loaded it already. */
  const address = ref(rootScope.employee?.profile_picture)
  /** From the tap until the picture has been chosen: the text below the photo is part of the area around it. */
  let isChoosing = false

  async function load(): Promise<void> {
    const shown = photo.value
    const { _id, gender } = rootScope.employee ?? {}
    try {
      const document = shown && { ...shown, holder_id: _id }
      const path = await new DocumentCacheService('employees').getDocument(document, { thumb: 150 })
      if (shown?.hmac === photo.value?.hmac) address.value = withVersion(webView.toLocalAddress(path), shown!)
    } catch {
      address.value = `img/profile/${gender ?? 'none'}.svg`
    }
  }
  watch(() => photo.value?.hmac, load, { immediate: true })

  async function choose(): Promise<string | undefined> {
    const picture = await camera.takePicture({ source: 'library', quality: 50, direction: 'front' })
    if (!picture) return undefined
    // What is kept of it is a picture of its own.
    return cropPicture(picture, { size: { width: 300, height: 300 }, quality: 100 }).finally(
      () => void camera.cleanUp(picture),
    )
  }

  async function upload(picture: string): Promise<void> {
    const { employee, company } = rootScope
    if (!employee) return
    const files = new FileService('employees', { newer: isNewer })
    const name = files.calculateFilename('profile_picture.jpg', employee, photoType)
    const client = new (isNewer ? ComponentCrudService : CrudService)<Employee>('employees')
    const former = photo.value?.hmac
    const once = storedOnce(async () => {
      const stored = await client.detail(employee._id)
      return photoOf(stored)?.hmac === former ? undefined : stored
    })
    const params = { companies_id: company?._id }
    takeOwnRecord(await once(() => files.uploadLocalFile(picture, name, employee, photoType.type, params)))
    // Lists of people show the photo too.
    eventBus.emit('app.reloadData')
  }

  /** Fails when the chosen photo has not been stored. */
  async function change(): Promise<void> {
    if (isChoosing) return
    isChoosing = true
    const picture = await choose()
      .catch(() => undefined)
      .finally(() => (isChoosing = false))
    if (!picture) return
    showLoading()
    try {
      await upload(picture)
    } finally {
      void camera.cleanUp(picture)
      hideLoading()
    }
  }

  return { address, hasPhoto: computed(() => photo.value !== undefined), change }
}

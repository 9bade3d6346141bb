import { onIonViewDidEnter } from '@ionic/vue'
import { stateParams } from '@/core/navigation'
import { rootScope } from '@/core/rootScope'
import { documentGroups, type DocumentGroupName } from './documentGroups'
import { openSectionDocument } from './openSectionDocument'

/** Opens the document that the screen's address names, as a notification does. It may have been removed since. */
export function openNamedDocument(group: DocumentGroupName, name: unknown): void {
  const documents = rootScope[documentGroups[group].list]
  const document = name ? documents?.find((one) => one.name === name) : undefined
  if (document) void openSectionDocument(document, group)
}

/** For a classic screen: the address belongs to it, and names the document again at each return. */
export function openNamedDocumentAtEntry(group: DocumentGroupName): void {
  const { filename } = stateParams()
  onIonViewDidEnter(() => openNamedDocument(group, filename))
}

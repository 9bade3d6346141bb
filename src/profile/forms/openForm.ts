import { SingleModal } from '@/widgets/modals/singleModal'

const forms = {
  personalData: () => import('./EditPersonalDataModal.vue'),
  contact: () => import('./EditContactDataModal.vue'),
  address: () => import('./AddressModal.vue'),
  emergencyContact: () => import('./EmergencyContactModal.vue'),
  observations: () => import('./ObservationsModal.vue'),
}
export type FormName = keyof typeof forms

const modal = SingleModal()

/** Opens the form behind a pencil of the profile. */
export const openForm = (name: FormName, isNewer: boolean): void => void modal.open(forms[name], { isNewer })

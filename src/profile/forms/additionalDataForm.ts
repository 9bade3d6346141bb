import { OwnRecordForm } from '../ownRecord'

/** The forms behind the pencils of the additional data differ in their fields only. */
export const AdditionalDataForm = (form: string, isNewer: boolean) =>
  OwnRecordForm({
    form,
    isNewer,
    isForRelatedCompanies: isNewer,
    ...(!isNewer && { success: 'toasts.save_success_icon', failure: 'toasts.save_fail_icon' }),
  })

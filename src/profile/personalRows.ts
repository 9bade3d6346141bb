/*
 * Builds the rows that sum up who the employee is, from his record and his company's settings.
 * Settings take rows or the edit button away, and the country decides the label of the identity
 * number and the format of the insurance number. The callbacks handed in become the actions of the
 * rows.
 */
import { chevronForward, idCardOutline, pencil } from 'ionicons/icons'
import { hiddenIban, socialSecurityNumberFormat } from '@/core/text'
import type { Company, Employee } from '@/core/types'
import type { ListDataItem } from '@/widgets/lists/rows'

interface Options {
  /** The newer view says that an account is missing; the classic screen leaves its row out. */
  isNewer: boolean
  t: (key: string) => string
  edit: () => void
  showAdditionalData: () => void
}

/**
 * A missing company or an empty country counts as Spain too.
 */
export const isSpanish = (company: Company | undefined): boolean =>
  !company?.country || company.country === 'ES'

/** The short form of who the employee is. */
export function personalRows(
  employee: Employee,
  company: Company | undefined,
  { isNewer, t, edit, showAdditionalData }: Options,
): ListDataItem[] {
  const settings = company?.parametrization ?? {}
  const { firstName, lastName, lastName2, nationalId, bankAccount, socialSecurityNumber } = employee
  // An empty string reads as unspecified, just like a missing value.
  const row = (id: string, label: string, value: string | undefined): ListDataItem => ({
    id,
    data: `${t(`my-profile.${label}`)}: ${value || t('my-profile.unspecified')}`,
  })
  const insuranceNumber = isSpanish(company)
    ? socialSecurityNumberFormat(socialSecurityNumber)
    : socialSecurityNumber

  // The filter at the end drops nothing but `false`, hence `Boolean` around plain values: an empty
  // `nationalId` would otherwise stay in the list as a row. An empty insurance number keeps its
  // row.
  const rows: (ListDataItem | false)[] = [
    {
      class: 'item-divider',
      title: t('my-profile.personal-data'),
      rightAction: settings.disable_edit_employee ? undefined : { rightIcon: pencil, action: edit },
    },
    { id: 'fullName', strongDesc: [firstName, lastName, lastName2].filter(Boolean).join(' ') },
    Boolean(nationalId) &&
      !settings.hide_national_id &&
      row('nationalId', isSpanish(company) ? 'dni' : 'national-id', nationalId),
    (isNewer || Boolean(bankAccount)) && row('bankAccount', 'iban', bankAccount && hiddenIban(bankAccount)),
    !settings.hide_ssn && row('socialSecurityNumber', 'insurance-number', insuranceNumber),
    !settings.hide_additional_data && {
      id: 'aditionalData',
      data: t('my-profile.other-personal-data'),
      leftIcon: idCardOutline,
      rightIcon: chevronForward,
      action: showAdditionalData,
    },
  ]
  return rows.filter((one) => one !== false)
}

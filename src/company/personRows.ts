import { callOutline, chatbubbleOutline, mailOutline } from 'ionicons/icons'
import type { Company, Employee } from '@/core/types'
import type { ListDataItem } from '@/widgets/lists/rows'

/** How a colleague can be reached. Some companies keep private numbers to themselves. */
export function personRows(
  person: Partial<Employee>,
  company: Partial<Company> | undefined,
  t: (key: string) => string,
): ListDataItem[] {
  const showsPrivateData = !company?.parametrization?.hide_team_mate_personal_data
  const { phone, corporate_phone, corporate_email, emergency_contact_name, emergency_contact_phone } = person

  const phoneRow = (id: string, label: string, number: string | undefined): ListDataItem => ({
    id,
    strongDesc: `${t(`people-detail.${label}`)}: `,
    data: number || t('edit-address-data-modal.no-info'),
    aTag: number
      ? [
          { href: `sms:${number}`, iconClass: chatbubbleOutline },
          { href: `tel:${number}`, iconClass: callOutline },
        ]
      : undefined,
  })
  const hasContact = Boolean(emergency_contact_name || emergency_contact_phone)
  const contact = `${emergency_contact_name ?? ''} - ${emergency_contact_phone ?? ''}`

  return [
    ...(showsPrivateData ? [phoneRow('telephone', 'phone', phone)] : []),
    phoneRow('corporatePhone', 'corporate_phone', corporate_phone),
    ...(corporate_email
      ? [
          { title: t('additional-profile-data.corporate-email') },
          {
            id: 'email',
            data: corporate_email,
            aTag: [{ href: `mailto:${corporate_email}`, iconClass: mailOutline }],
          },
        ]
      : []),
    ...(showsPrivateData
      ? [
          { title: t('people-detail.emergency-contact') },
          {
            id: 'emergency_contact',
            strongDesc: hasContact ? contact : t('people-detail.no-contact-person-in-case-of-emergency'),
          },
        ]
      : []),
  ]
}

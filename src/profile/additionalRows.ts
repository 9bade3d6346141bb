import { pencil } from 'ionicons/icons'
import type { Employee } from '@/core/types'
import type { ListDataItem } from '@/widgets/lists/rows'
import type { FormName } from './forms/openForm'

interface Options {
  isNewer: boolean
  t: (key: string) => string
  /** Without it nothing can be changed. */
  edit?: (form: FormName) => void
  /** The remarks are the company's, so it alone changes them. */
  isCompany: boolean
}

/** How to reach the employee, and what the company has noted about him. */
export function additionalRows(employee: Employee, { isNewer, t, edit, isCompany }: Options): ListDataItem[] {
  const { phone, email, corporate_phone, corporate_email, address, observations } = employee
  const { emergency_contact_name: name, emergency_contact_phone: contactPhone } = employee
  const text = (key: string) => t(`additional-profile-data.${key}`)
  const title = (key: string, form: FormName, isEditable = true): ListDataItem => ({
    title: text(key),
    rightAction: edit && isEditable ? { rightIcon: pencil, action: () => edit(form) } : undefined,
  })
  const place = [address?.zipCode ?? '', address?.city ?? ''].join(isNewer ? ', ' : ' , ')

  const rows: (ListDataItem | false)[] = [
    title('contact-details', 'contact'),
    Boolean(phone) && { data: `${text('phone')}: ${phone}` },
    Boolean(email) && { data: `${isNewer ? 'Email:  ' : 'E-mail: '}${email}` },
    Boolean(corporate_phone) &&
      corporate_phone !== phone && { data: `${text('corporate-phone')}: ${corporate_phone}` },
    Boolean(corporate_email) &&
      corporate_email !== email && { data: `${text('corporate-email')}: ${corporate_email}` },
    title('address', 'address'),
    Boolean(address) && { data: `${address?.street ?? ''}\n${place}` },
    title('emergency-contact', 'emergencyContact'),
    Boolean(name || contactPhone) && { data: `${name ?? ''} - ${contactPhone ?? ''}` },
    title('observations', 'observations', isCompany),
    observations ? { smallText: observations } : { data: text('no-observations') },
  ]
  return rows.filter((row) => row !== false)
}

/*
 * Lists the further screens of the profile that this employee is offered, each with its icon, text
 * key and screen name. An entry needs both the company's settings and the employee's modules to
 * allow it.
 */
import { giftOutline, qrCodeOutline, receiptOutline, timeOutline } from 'ionicons/icons'
import { isModuleAllowedEmployee } from '@/core/accessRules'
import type { Company, Employee } from '@/core/types'

/** What else the profile has about the employee, for those who use it. */
export function sectionsOf(employee: Employee | undefined, company: Company | undefined) {
  // Without a company no setting hides anything, but the QR entry stays away because it has to be
  // switched on.
  const settings = company?.parametrization ?? {}
  const allows = (modules: string | string[]) => isModuleAllowedEmployee(modules, employee)
  // The entries keep this order whichever drop out. With `clocking_only`, expenses and flexible
  // pay go while clockings may stay.
  return [
    {
      isOffered: !settings.clocking_only && allows(['expense', 'allowance', 'mileage']),
      icon: receiptOutline,
      label: 'my-profile.my-expenses',
      screen: 'profile_expenses',
    },
    {
      isOffered: !settings.clocking_only && allows('flex_payment'),
      icon: giftOutline,
      label: 'my-profile.my-flex-retribution',
      screen: 'profile_flex_payment',
    },
    {
      isOffered:
        !settings.employee_clocked_hours_hidden && !settings.hide_clocking_tab && allows(['clocking']),
      icon: timeOutline,
      label: 'my-profile.my-clockings',
      // Some companies show their people the hours that count in place of the clockings.
      screen: settings.show_measured_worked_hours ? 'profile_my_clockings' : 'profile_clocking',
    },
    {
      isOffered: Boolean(settings.qr_enabled) && !settings.show_qr && allows('clocking'),
      icon: qrCodeOutline,
      label: 'my-profile.my-qr',
      screen: 'profile_qr',
    },
  ].filter(({ isOffered }) => isOffered)
}

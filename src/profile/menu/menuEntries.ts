import {
  calendarOutline,
  cashOutline,
  documentTextOutline,
  folderOpenOutline,
  giftOutline,
  hourglassOutline,
  keypadOutline,
  peopleOutline,
  qrCodeOutline,
  readerOutline,
  receiptOutline,
  schoolOutline,
  settingsOutline,
  shieldCheckmarkOutline,
  sunnyOutline,
  timeOutline,
} from 'ionicons/icons'
import { isModuleAllowedEmployee } from '@/core/accessRules'
import type { Company, CompanyParametrization, Employee } from '@/core/types'

type Settings = Partial<CompanyParametrization>

/** Whose menu it is, and on which phone. */
export interface MenuUser {
  employee?: Employee
  company?: Company
  isAndroid: boolean
  /** The newer view asks whether the employee himself clocks, the classic screen whether his company does. */
  isNewer: boolean
}

interface Standing extends MenuUser {
  settings: Settings
  allows(modules: string | string[]): boolean
}

/** What a screen is called after "app.android_" and after "tabsController.". */
type Screen = readonly [android: string, tabs: string]

export interface MenuEntry {
  icon: string
  /** Key of its text. */
  label: string
  screen: Screen | ((settings: Settings) => Screen)
  /** The unread documents that it counts. */
  badge?:
    'payrollDocsBadge' | 'personalDocsBadge' | 'prlDocsBadge' | 'trainingDocsBadge' | 'contractDocsBadge'
  /** Companies that use nothing but clocking have it too. */
  belongsToClocking?: true
  isOffered(standing: Standing): boolean
}

const hasItems = (list: unknown): boolean => Array.isArray(list) && list.length > 0

/** What the profile leads to, in the order of its menu. Other parts of the app ask for an entry by its name. */
export const menuEntries = {
  showVacationData: {
    icon: sunnyOutline,
    label: 'my-profile.my-vacations',
    screen: ['vacation_data', 'vacationData'],
    isOffered: ({ settings, allows }) => !settings.hide_vacation_balance && allows('vacation'),
  },
  showPersonalMatter: {
    icon: hourglassOutline,
    label: 'custom_personal_matter.personal_matters',
    screen: ['personal_matter_data', 'personal_matter_data'],
    isOffered: ({ settings, allows }) => !settings.hide_personal_matters_balance && allows('personal_matter'),
  },
  showLegal: {
    icon: documentTextOutline,
    label: 'my-profile.legal-info',
    screen: ['legal_data', 'legalData'],
    isOffered: ({ settings }) => !settings.hide_legal_info,
  },
  showHolders: {
    icon: peopleOutline,
    label: 'my-profile.my-family',
    screen: ['holders', 'holders'],
    isOffered: ({ settings }) => !settings.hide_holders,
  },
  showFlexPayment: {
    icon: giftOutline,
    label: 'my-profile.my-flex-retribution',
    screen: ['profile_flex_payment', 'profile_flex_payment'],
    isOffered: ({ allows }) => allows('flex_payment'),
  },
  showDetailedExpenses: {
    icon: receiptOutline,
    label: 'my-profile.my-expenses',
    screen: ['profile_expenses', 'profile_expenses'],
    isOffered: ({ allows }) => allows(['expense', 'allowance', 'mileage']),
  },
  showShifts: {
    icon: calendarOutline,
    label: 'my-profile.my-schedule',
    // Some companies show the name of the schedule in place of the week.
    screen: ({ custom_profile_shifts }) =>
      custom_profile_shifts
        ? ['profile_custom_shifts', 'profileCustomShifts']
        : ['profile_shifts', 'profileShifts'],
    belongsToClocking: true,
    isOffered: ({ settings, company, employee }) =>
      !settings.hide_my_schedule &&
      [company?.schedules, employee?.shifts, employee?.sequences].some(hasItems),
  },
  showProfileClockings: {
    icon: timeOutline,
    label: 'my-profile.my-clockings',
    // Some companies show their people the hours that count in place of the clockings.
    screen: ({ show_measured_worked_hours }) =>
      show_measured_worked_hours
        ? ['profile_my_clockings', 'profile_my_clockings']
        : ['profile_clocking', 'profile_clocking'],
    belongsToClocking: true,
    isOffered: ({ settings, allows, isNewer }) =>
      !settings.employee_clocked_hours_hidden &&
      !settings.hide_clocking_tab &&
      allows(isNewer ? 'clocking' : ['clocking']),
  },
  showPayroll: {
    icon: cashOutline,
    label: 'my-profile.my-payrolls-and-certs',
    screen: ['payroll', 'payroll'],
    badge: 'payrollDocsBadge',
    isOffered: ({ settings }) => !settings.hide_payroll_docs,
  },
  showMyDocuments: {
    icon: folderOpenOutline,
    label: 'my-profile.my-documents',
    screen: ['employee_documents', 'employeeDocuments'],
    badge: 'personalDocsBadge',
    isOffered: ({ settings }) => !settings.hide_personal_docs,
  },
  showMyPrlDocuments: {
    icon: shieldCheckmarkOutline,
    label: 'my-profile.my-prl',
    screen: ['my_prl_docs', 'myPrlDocs'],
    badge: 'prlDocsBadge',
    isOffered: ({ settings }) => !settings.hide_personal_docs && Boolean(settings.show_docs_for_type),
  },
  showMyTraining: {
    icon: schoolOutline,
    label: 'my-profile.my-training',
    screen: ['my_training', 'myTraining'],
    badge: 'trainingDocsBadge',
    isOffered: ({ settings }) => Boolean(settings.show_training_docs),
  },
  showMyContractsDocuments: {
    icon: readerOutline,
    label: 'my-profile.my-contracts',
    screen: ['my_contracts_docs', 'myContractsDocs'],
    badge: 'contractDocsBadge',
    isOffered: ({ settings }) => !settings.hide_personal_docs && Boolean(settings.show_docs_for_type),
  },
  showPin: {
    icon: keypadOutline,
    label: 'my-profile.my-pin',
    screen: ['profile_pin', 'profile_pin'],
    belongsToClocking: true,
    isOffered: ({ settings, employee, allows }) =>
      !settings.hide_pin && Boolean(employee?.pin) && allows('clocking'),
  },
  showQr: {
    icon: qrCodeOutline,
    label: 'my-profile.my-qr',
    screen: ['profile_qr', 'profile_qr'],
    belongsToClocking: true,
    // "show_qr" stands for the code on another screen, which makes this one superfluous.
    isOffered: ({ settings, allows }) =>
      !settings.show_qr && Boolean(settings.qr_enabled) && allows('clocking'),
  },
  showPreferences: {
    icon: settingsOutline,
    label: 'my-profile.preferences',
    screen: ['preferences', 'preferences'],
    belongsToClocking: true,
    isOffered: ({ isAndroid }) => isAndroid,
  },
} as const satisfies Record<string, MenuEntry>

export type MenuOperation = keyof typeof menuEntries

/** The part of the menu that the user gets. */
export function offeredOperations(user: MenuUser): MenuOperation[] {
  const { employee, company } = user
  const settings = company?.parametrization ?? {}
  const standing: Standing = {
    ...user,
    settings,
    allows: (modules) => Boolean(isModuleAllowedEmployee(modules, employee, company)),
  }
  return (Object.keys(menuEntries) as MenuOperation[]).filter((operation) => {
    const entry: MenuEntry = menuEntries[operation]
    return (entry.belongsToClocking || !settings.clocking_only) && entry.isOffered(standing)
  })
}

/** The states of the entry's screen in the side menu and with tabs. */
export function screenStates(operation: MenuOperation, settings: Settings = {}): [string, string] {
  const { screen }: MenuEntry = menuEntries[operation]
  const [android, tabs] = typeof screen === 'function' ? screen(settings) : screen
  return [`app.android_${android}`, `tabsController.${tabs}`]
}

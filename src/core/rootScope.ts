import { shallowReactive } from 'vue'
import type { QuadrantCompany, QuadrantEmployee } from '@/quadrant/types'
import type { PersonalCalendar } from './holidayCalendar'
import type {
  AbsenceSummary,
  CodeRow,
  Company,
  DocumentEntry,
  Employee,
  FileType,
  GdprMessage,
  InboxFilter,
  InboxMode,
  MasterTables,
  ProcessDefinition,
  ReadDocumentsMap,
  Request,
  WhoAmI,
} from './types'

/**
 * The session. The newer views read it through `appStore`. Its own fields are reactive, and so are the signed-in `employee`
 * and the active `company` in depth; long lists are raw data that is replaced whole, which keeps a company of
 * thousands of people quick.
 */
export interface RootScope {
  // Who is signed in, and where.
  company?: Company
  employee?: Employee
  noEmployee?: boolean
  whoAmI?: WhoAmI
  role?: string
  /** With which he has signed in. */
  email?: string
  has_related_companies?: boolean
  all_companies?: Company[]
  /** Copies whose dates show the local wall clock in UTC, as the schedule engine wants them. */
  fixedMobileDatesEmp?: QuadrantEmployee
  fixedMobileDatesComp?: QuadrantCompany

  // People.
  people?: Employee[]
  other_employees?: Employee[]
  all_people?: Employee[]
  all_people_unique?: Employee[]
  all_people_obj?: Record<string, Employee>
  team_mates?: unknown
  teamMatesIds?: string[] | Employee[]
  events?: (AbsenceSummary & { employee_id: string })[]
  calendars?: Record<string, PersonalCalendar>

  // Code lists.
  mastertables?: Partial<MasterTables>
  companyFileTypes?: FileType[]
  employeeFileTypes?: FileType[]
  payrollFileTypes?: FileType[]
  employeeUploadFileTypes?: FileType[]
  signDocumentsFileTypes?: FileType[]
  userSignDocumentsFileTypes?: FileType[]
  trainingFileTypes?: FileType[]
  prlFileTypes?: FileType[]
  contractFileTypes?: FileType[]
  absenceTypes?: CodeRow[]
  states?: CodeRow[]
  countries?: CodeRow[]
  relationshipTypes?: CodeRow[]
  coinTypes?: CodeRow[]
  expenseCategories?: CodeRow[]
  process_definitions?: Record<string, ProcessDefinition>
  public_calendars?: MasterTables['public_calendars']
  flex_payment_providers?: MasterTables['flex_payment_providers']
  allowance_codes?: CodeRow[]
  sickness_leave_codes?: CodeRow[]
  sickness_event_codes?: CodeRow[]
  sicknessTypes?: CodeRow[]
  vantrel_master_tables?: Pick<MasterTables, 'sickness_leave_fit_type'>
  nationality_codes?: CodeRow[]
  languages?: CodeRow[]

  // Requests and documents.
  requests?: Request[]
  allRequestsLoaded?: boolean
  isManager?: boolean
  inboxMode?: InboxMode
  defaultFilter?: InboxFilter
  read_documents_map?: ReadDocumentsMap
  userCompanyDocuments?: DocumentEntry[]
  userPersonalDocuments?: DocumentEntry[]
  userTrainingDocuments?: DocumentEntry[]
  userPrlDocuments?: DocumentEntry[]
  userContractDocuments?: DocumentEntry[]
  payrollDocuments?: DocumentEntry[]
  companyDocsBadge?: number
  personalDocsBadge?: number
  trainingDocsBadge?: number
  prlDocsBadge?: number
  contractDocsBadge?: number
  payrollDocsBadge?: number
  profileDocument?: DocumentEntry

  // Notices that the session load shows.
  gdpr_title?: string
  gdpr_body?: string
  gdpr_info?: GdprMessage
  newTerms?: boolean
  gdpr_modal?: boolean
  new_login_title?: string
  new_login_body?: string
  new_login_modal?: boolean

  // The app itself.
  isAndroid?: boolean
  isIOS?: boolean
  slowNetwork?: boolean
  noNetwork?: boolean
  hideTabs?: boolean
  /** Set by the clocking screen while it asks for the position, which can send the app to the background. */
  no_reload?: boolean
  /** Set by the clocking screen: true while the app may not know where it is, absent otherwise. */
  no_location?: boolean
  /** Set by the clocking screen: the clocking has its place, or goes without one. */
  locationAdded?: boolean
  /** Outcomes that the request screens show as a bar, until whoever set them takes them away. */
  errorMessage?: string
  successMessage?: string
  /** The side of the small pictures on the request screens, in pixels. */
  thumbSize?: number
  customCompanyLogoPath?: string
  /** The session load started last; screens that need a complete session wait on it. */
  loadDataPromise?: Promise<unknown>
}

export const rootScope = shallowReactive<RootScope>({})

/** What ends with a session. Requests belong to it too: the next user must not see the list of the last one. */
const sessionValues = [
  ...['company', 'all_companies', 'has_related_companies', 'fixedMobileDatesComp', 'userCompanyDocuments'],
  ...['employee', 'noEmployee', 'whoAmI', 'role', 'email', 'isManager', 'inboxMode', 'fixedMobileDatesEmp'],
  ...['people', 'other_employees', 'all_people', 'all_people_unique', 'all_people_obj'],
  ...['team_mates', 'teamMatesIds', 'calendars', 'events', 'read_documents_map', 'profileDocument'],
  ...['userPersonalDocuments', 'userTrainingDocuments', 'userPrlDocuments', 'userContractDocuments'],
  ...['payrollDocuments', 'companyDocsBadge', 'personalDocsBadge', 'payrollDocsBadge'],
  ...['trainingDocsBadge', 'prlDocsBadge', 'contractDocsBadge'],
] as const satisfies (keyof RootScope)[]

export function resetRootScope(scope: RootScope = rootScope): void {
  for (const name of sessionValues) delete scope[name]
  dropRequests(scope)
}

export function dropRequests(scope: RootScope = rootScope): void {
  delete scope.requests
  delete scope.allRequestsLoaded
}

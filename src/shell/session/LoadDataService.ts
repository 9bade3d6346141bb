import { CrudService } from '@/core/CrudService'
import { eventBus } from '@/core/eventBus'
import { hideLoading } from '@/core/loadingOverlay'
import { MasterDataService } from '@/core/MasterDataService'
import { isItMe } from '@/core/people'
import { persistentStorage } from '@/core/persistentStorage'
import { appLoadRequests, learnFromRequests, loadRequests } from '@/core/requestList'
import { dropRequests, rootScope } from '@/core/rootScope'
import { calendarsOf, refresh_calendar, updateCompany, updateEmployee } from '@/core/session'
import { sessionSignal } from '@/core/sessionSpan'
import { nextTurn } from '@/core/slices'
import { build_my_mates, im_their_boss_in_any_level } from '@/core/teams'
import type { Company, Employee, MasterTables, WhoAmI } from '@/core/types'
import { DocumentCacheService } from '@/documents/DocumentCacheService'
import { readDocumentsService } from '@/documents/readDocumentsService'
import { WhoAmIService } from '../WhoAmIService'
import { dressAs } from './companyLook'
import {
  groupFileTypes,
  setCodeLists,
  tableNames,
  visibleAbsenceTypes,
  withoutOwnSections,
} from './masterTables'
import { addMissingEmails, everybody, peopleByEmail, visibleAbsences } from './people'
import { mendCompany, mendEmployees } from './soundRecords'
import { keepPictures, loadPictures } from './pictures'

const companies = new CrudService<Company>('companies')
const employees = new CrudService<Employee>('employees')

interface Replies {
  companies: Company[]
  tables: MasterTables
  whoAmI: WhoAmI
  employees: Employee[]
}

let latestTimer: ReturnType<typeof setTimeout> | undefined

/** Tells the user after a while that the network, not the app, is slow. */
async function watchingTheNetwork<Result>(work: () => Promise<Result>): Promise<Result> {
  // A load during which the session was rejected never ends; its warning must not appear in the next session.
  clearTimeout(latestTimer)
  const timer = (latestTimer = setTimeout(() => (rootScope.slowNetwork = true), 7000))
  try {
    return await work()
  } finally {
    clearTimeout(timer)
    rootScope.slowNetwork = false
    hideLoading()
  }
}

/** For whom a load was started, by which it can be given up, and how it ends. */
interface Load {
  email: string | null
  companyID: string | null
  calls: AbortController
  result: Promise<void>
}

/** The load started last. Those that it has overtaken settle with it. */
let latest: Load | undefined

function load(): Promise<void> {
  // The browser would hold the new calls back until the same ones of a load that hangs have ended.
  latest?.calls.abort()
  const calls = new AbortController()
  sessionSignal().addEventListener('abort', () => calls.abort(), { once: true })
  const email = persistentStorage.get('userEmail')
  const own: Load = { email, companyID: persistentStorage.get('companyID'), calls, result: Promise.resolve() }
  latest = own
  own.result = watchingTheNetwork(() => loadCompany(own, true))
  return own.result
}

async function askFor({ companyID, calls: { signal } }: Load): Promise<Replies> {
  const [companyList, tables, whoAmI, everyone] = await Promise.all([
    companies.list({ related_companies: true, _id: companyID }, undefined, false, signal),
    MasterDataService.get(tableNames, signal),
    WhoAmIService.get(signal),
    employees.list({ all_employees: true }, undefined, false, signal),
  ])
  for (const company of companyList) mendCompany(company)
  return { companies: companyList, tables, whoAmI, employees: mendEmployees(everyone) }
}

async function loadCompany(own: Load, isFirstAttempt: boolean): Promise<void> {
  const { email, companyID } = own
  rootScope.email = email ?? ''
  new DocumentCacheService('employees').removeTemporaryFiles()
  const replies = await askFor(own).catch((failure: unknown) => {
    if (latest === own) throw failure
  })

  const storedNow = persistentStorage.get('companyID')
  if (!storedNow || persistentStorage.get('userEmail') !== email) throw new Error('signed-out')
  if (!replies || latest !== own) return latest!.result
  if (storedNow !== companyID) return load()

  const { whoAmI } = replies
  const identityCompany = whoAmI.company?._id ?? whoAmI.companies_id
  if (identityCompany && identityCompany !== companyID) {
    persistentStorage.set('companyID', identityCompany)
    if (!isFirstAttempt) throw new Error('deleted-company')
    own.companyID = identityCompany
    return loadCompany(own, false)
  }
  const company = replies.companies.find(({ _id }) => _id === companyID)
  if (!company) throw new Error('deleted-company')
  const people = await sortPeople(company, replies)
  if (latest !== own) return latest!.result
  if (own.calls.signal.aborted) throw new Error('signed-out')
  if (persistentStorage.get('companyID') !== companyID) return load()
  fillSession(company, replies, people)
}

type People = Awaited<ReturnType<typeof sortPeople>>

/** What takes long in a company of thousands, worked out before anything is set, and with pauses for the screen. */
async function sortPeople(company: Company, { employees: everyone, companies: companyList }: Replies) {
  const people = everyone.filter(({ companies_id }) => companies_id === company._id)
  const others = everyone.filter(({ companies_id }) => companies_id !== company._id)
  const companyById = new Map(companyList.map((one) => [one._id, one]))
  const calendars = calendarsOf(everyone, ({ companies_id }) => companyById.get(companies_id ?? ''))
  await nextTurn()
  const all = everybody(people, others)
  const unique = peopleByEmail(people, others)
  await nextTurn()
  keepPictures(all)
  await nextTurn()
  return { people, others, all, unique, calendars }
}

/** Everything that the screens read, set in one go so that no screen sees half a session. */
function fillSession(company: Company, replies: Replies, sorted: People): void {
  if (!replies.employees.length && replies.whoAmI.all_employees_id?.length) throw new Error('no-employees')

  const { tables, whoAmI } = replies
  const email = persistentStorage.get('userEmail')
  const { people } = sorted
  const user = people.find((person) => person.email === email)

  const changesCompany = rootScope.company?._id !== company._id
  if (changesCompany && rootScope.company) delete rootScope.customCompanyLogoPath
  updateCompany(company)
  dressAs(company, changesCompany)
  if (changesCompany && rootScope.requests) replaceRequests()
  rootScope.has_related_companies = Boolean(company.related_companies_id?.length)
  rootScope.all_companies = replies.companies

  const employee = user ?? ({} as Employee)
  updateEmployee(employee)
  rootScope.noEmployee = !user

  fillCodeLists(tables, employee, company)

  const own = whoAmI.all_employees_id?.length ? whoAmI.all_employees_id : user ? [user._id] : []
  rootScope.whoAmI = { ...whoAmI, all_employees_id: own, companies_id: company._id }
  rootScope.role = whoAmI.companiesAuthz?.find(({ _id }) => _id === company._id)?.role ?? 'UNDEFINED'

  rootScope.people = people
  rootScope.other_employees = sorted.others
  rootScope.all_people = sorted.all
  rootScope.all_people_unique = sorted.unique
  rootScope.calendars = sorted.calendars
  rootScope.team_mates = build_my_mates(user?._id, company.teams)
  rootScope.teamMatesIds = employee.is_rrhh
    ? rootScope.all_people_unique
    : im_their_boss_in_any_level(user?._id, company.teams)
  rootScope.events = visibleAbsences(rootScope.all_people, { isItMe, role: rootScope.role })

  rootScope.isManager = false
  learnFromRequests(rootScope.requests ?? [], own)
  void loadReadMap(user?._id)
  loadPictures(rootScope.all_people)
  import('@/signin/notices')
    .then(({ showNotices }) => showNotices(whoAmI, company, user))
    .catch((failure: unknown) => console.warn('The notices could not be shown', failure))
}

/** The list so far is the former company's; it stood until the new company was there, for the change could fail. */
function replaceRequests(): void {
  dropRequests()
  appLoadRequests().catch(() => console.log('The requests could not be loaded'))
}

function fillCodeLists(tables: MasterTables, employee: Employee | undefined, company: Company): void {
  setCodeLists(tables)
  const lists = groupFileTypes(tables.file_types)
  Object.assign(rootScope, { ...lists, employeeFileTypes: withoutOwnSections(lists, company) })
  rootScope.absenceTypes = visibleAbsenceTypes(tables.absence_types_codes, employee, company)
}

async function loadReadMap(employeeId: string | undefined): Promise<void> {
  if (rootScope.read_documents_map?._id !== employeeId) readDocumentsService.forget()
  // The documents are there already; only what has been read is still on its way.
  eventBus.emit('updateDocs')
  try {
    if (employeeId) await readDocumentsService.getFromBackend(employeeId)
    else rootScope.read_documents_map = {}
  } catch {
    console.log('The read marks could not be loaded')
  } finally {
    eventBus.emit('updateDocs')
  }
}

function showAbsences(people: Employee[]): void {
  rootScope.events = visibleAbsences(people, { isItMe, role: rootScope.role })
}

/** People only, for a screen that shows who is at work. */
async function loadEmployees(): Promise<[Employee[], Employee[]]> {
  return watchingTheNetwork(async () => {
    const replies = await Promise.all([employees.list(), employees.list({ related_companies: true })])
    const [people, others] = replies.map(mendEmployees)
    keepPictures([...people, ...others])
    loadPictures([...people, ...others])
    const known = rootScope.other_employees ?? []
    rootScope.people = people
    rootScope.all_people = everybody(people, known)
    rootScope.all_people_unique = addMissingEmails(people, known)
    showAbsences(rootScope.all_people.filter(({ ceaseDate }) => !ceaseDate))
    // The reply holds those of the active company, too.
    rootScope.other_employees = others.filter(({ companies_id }) => companies_id !== rootScope.company?._id)
    return [people, others]
  })
}

/** The code lists again, as after a change of language: their texts come from the backend. */
async function loadMasterTables(): Promise<void> {
  try {
    const tables = await MasterDataService.get(tableNames)
    // Without a session there is nothing to refresh; the next one brings its own.
    if (!rootScope.company) return
    refresh_calendar()
    fillCodeLists(tables, rootScope.employee, rootScope.company)
    showAbsences(rootScope.all_people ?? [])
    eventBus.emit('masterTablesLoaded')
  } catch (failure) {
    console.log('Error loading master tables', failure)
  }
}

eventBus.on('setUserLanguageLoadData', () => {
  appLoadRequests().catch(() => console.log('The requests could not be loaded'))
  void loadMasterTables()
})

/** Turns a stored sign-in into a session. */
export const LoadDataService = { load, loadRequests, appLoadRequests, loadEmployees, loadMasterTables }

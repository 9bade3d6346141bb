import { reactive, shallowReactive } from 'vue'
import type {
  CodeRow,
  Company,
  Employee,
  FileType,
  InboxFilter,
  InboxMode,
  MasterTables,
  ReadDocumentsMap,
  WhoAmI,
} from './types'

/**
 * The session as the newer views see it. A container never changes its identity: a view or service that took
 * `state.company` once always reads the current company. Lists hold raw records, so that thousands of people
 * cost nothing to keep.
 */
const state = shallowReactive({
  all_people_unique: shallowReactive<Employee[]>([]),
  isManager: false,
  employee: reactive<Partial<Employee>>({}),
  all_companies: shallowReactive<Company[]>([]),
  company: reactive<Partial<Company>>({}),
  role: 'UNDEFINED',
  isAndroid: false,
  isIOS: false,
  email: '',
  mastertables: shallowReactive<Partial<MasterTables>>({}),
  coinTypes: shallowReactive<CodeRow[]>([]),
  expenseCategories: shallowReactive<CodeRow[]>([]),
  absenceTypes: shallowReactive<CodeRow[]>([]),
  states: shallowReactive<CodeRow[]>([]),
  relationshipTypes: shallowReactive<CodeRow[]>([]),
  countries: shallowReactive<CodeRow[]>([]),
  whoAmI: shallowReactive<WhoAmI>({}),
  defaultFilter: reactive<Partial<InboxFilter>>({}),
  companyFileTypes: shallowReactive<FileType[]>([]),
  employeeFileTypes: shallowReactive<FileType[]>([]),
  payrollFileTypes: shallowReactive<FileType[]>([]),
  employeeUploadFileTypes: shallowReactive<FileType[]>([]),
  signDocumentsFileTypes: shallowReactive<FileType[]>([]),
  userSignDocumentsFileTypes: shallowReactive<FileType[]>([]),
  trainingFileTypes: shallowReactive<FileType[]>([]),
  prlFileTypes: shallowReactive<FileType[]>([]),
  contractFileTypes: shallowReactive<FileType[]>([]),
  companyDocsBadge: '' as number | '',
  payrollDocsBadge: '' as number | '',
  prlDocsBadge: '' as number | '',
  trainingDocsBadge: '' as number | '',
  contractsDocsBadge: '' as number | '',
  personalDocsBadge: '' as number | '',
  readDocsMap: reactive<ReadDocumentsMap>({}),
  nationalityCodes: shallowReactive<CodeRow[]>([]),
  languages: shallowReactive<CodeRow[]>([]),
  inboxMode: 'mine' as InboxMode,
})

type State = typeof state
type Field = keyof State

/** Sets a single value, or replaces what a list, record or map holds. */
function setterOf<Name extends Field>(name: Name) {
  return (value: State[Name]): void => {
    const current = state[name]
    if (Array.isArray(current)) {
      // The new value may be this very list, so it is copied before the list is emptied.
      const items = [...(value as unknown[])]
      current.length = 0
      for (const item of items) current.push(item as never)
    } else if (typeof current === 'object') {
      const entries = { ...(value as object) }
      for (const key of Object.keys(current)) {
        if (!(key in entries)) delete (current as Record<string, unknown>)[key]
      }
      Object.assign(current, entries)
    } else {
      state[name] = value
    }
  }
}

const actions = {
  setAllPeopleUnique: setterOf('all_people_unique'),
  setIsManager: setterOf('isManager'),
  setEmployee: setterOf('employee'),
  setAllCompanies: setterOf('all_companies'),
  setCompany: setterOf('company'),
  setRole: setterOf('role'),
  setIsAndroid: setterOf('isAndroid'),
  setIsIOS: setterOf('isIOS'),
  setEmail: setterOf('email'),
  setMasterTables: setterOf('mastertables'),
  setCoinTypes: setterOf('coinTypes'),
  setExpenseCategories: setterOf('expenseCategories'),
  setAbsenceTypes: setterOf('absenceTypes'),
  setStates: setterOf('states'),
  setRelationshipTypes: setterOf('relationshipTypes'),
  setCountries: setterOf('countries'),
  setWhoAmI: setterOf('whoAmI'),
  setDefaultFilter: setterOf('defaultFilter'),
  setCompanyFileTypes: setterOf('companyFileTypes'),
  setEmployeeFileTypes: setterOf('employeeFileTypes'),
  setPayrollFileTypes: setterOf('payrollFileTypes'),
  setEmployeeUploadFileTypes: setterOf('employeeUploadFileTypes'),
  setSignDocumentsFileTypes: setterOf('signDocumentsFileTypes'),
  setUserSignDocumentsFileTypes: setterOf('userSignDocumentsFileTypes'),
  setTrainingFileTypes: setterOf('trainingFileTypes'),
  setPrlFileTypes: setterOf('prlFileTypes'),
  setContractFileTypes: setterOf('contractFileTypes'),
  setCompanyDocsBadge: setterOf('companyDocsBadge'),
  setPayrollDocsBadge: setterOf('payrollDocsBadge'),
  setPrlDocsBadge: setterOf('prlDocsBadge'),
  setTrainingDocsBadge: setterOf('trainingDocsBadge'),
  setContractsDocsBadge: setterOf('contractsDocsBadge'),
  setPersonalDocsBadge: setterOf('personalDocsBadge'),
  setReadDocsMap: setterOf('readDocsMap'),
  setNationalityCodes: setterOf('nationalityCodes'),
  setLanguages: setterOf('languages'),
  setInboxMode: setterOf('inboxMode'),
}

const getters = {
  get company() {
    return state.company
  },
  get whoAmI() {
    return state.whoAmI
  },
  get employee() {
    return state.employee
  },
  get mastertables() {
    return state.mastertables
  },
  get nationalityCodes() {
    return state.nationalityCodes
  },
  get empFullName() {
    const { firstName = '', lastName = '', lastName2 = '' } = state.employee
    return `${firstName} ${lastName} ${lastName2}`
  },
  get noEmployee() {
    return Object.keys(state.employee).length === 0
  },
  get isSpanishSSN() {
    return !state.company.country || state.company.country === 'ES'
  },
  get hasRelatedCompanies() {
    return Boolean(state.company.related_companies_id?.length)
  },
}

export const appStore = { state, actions, getters }

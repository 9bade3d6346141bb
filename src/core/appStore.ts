/*
 * Gives views one object with `state` to read, `actions` to write and `getters` for derived
 * values, all resting on `rootScope`, so there is no second copy to keep in step. Lists and
 * records in `state` are proxies that look into `rootScope` at each access; single values are
 * getters with a fallback. Actions put a copy into `rootScope`, except that employee and company
 * go through `updateEmployee` and `updateCompany`. A later read through `state` meets the new
 * value, even through a proxy taken before the change. A single value destructured from `state`
 * follows nothing.
 */
import { isReactive, reactive, toRaw } from 'vue'
import { rootScope, type RootScope } from './rootScope'
import { updateCompany, updateEmployee } from './session'
import type { Company, Employee } from './types'

type Held<Name extends keyof RootScope> = NonNullable<RootScope[Name]>

/**
 * A stand-in for whatever the session holds under that name: a view or service that took `state.company` once always
 * reads the current company. Without a session it is empty.
 */
function following(name: keyof RootScope, empty: object): object {
  // Asked anew in each trap and never remembered: this is what lets an old reference see a new
  // record, and what makes a computed value depend on the key in `rootScope`.
  const now = () => (rootScope[name] ?? empty) as object
  // The target holds no data, but its kind matters: `Array.isArray` looks through a proxy at its
  // target, so a list needs an array there.
  return new Proxy(Array.isArray(empty) ? [] : {}, {
    get(_target, key) {
      const held = now()
      // What is kept raw stays raw in whatever a view puts it into.
      if (key === '__v_skip') return !isReactive(held)
      // No receiver is passed on, so the held object answers as itself, including when Vue's
      // `toRaw` asks it for its raw object.
      const value: unknown = Reflect.get(held, key)
      // A list's own methods go through thousands of people without asking here for each.
      return Array.isArray(held) && typeof value === 'function' && key !== 'constructor'
        ? (value.bind(held) as unknown)
        : value
    },
    set(_target, key, value) {
      // Without this a first write to a missing record would land in `empty`, outside the session.
      // The new record is reactive, so that keys added to it later are noticed too.
      if (!rootScope[name]) Object.assign(rootScope, { [name]: reactive({}) })
      return Reflect.set(now(), key, value)
    },
    deleteProperty: (_target, key) => Reflect.deleteProperty(now(), key),
    has: (_target, key) => Reflect.has(now(), key),
    // A proxy must list its target's non-configurable keys. For an array that is `length`, which
    // the held list has as well.
    ownKeys: () => Reflect.ownKeys(now()),
    // Spreading and `Object.keys` ask here. A proxy may call a property non-configurable only if
    // its target has it so, and must do so then: `length` of a list gives false, while `lastName`
    // of a record, unknown to the empty target, gives true.
    getOwnPropertyDescriptor(target, key) {
      const found = Reflect.getOwnPropertyDescriptor(now(), key)
      return found && { ...found, configurable: !Object.hasOwn(target, key) }
    },
  })
}

const list = <Name extends keyof RootScope>(name: Name) => following(name, []) as Held<Name>
/**
 * Partial, because each field is missing while there is no session; a list is merely empty then.
 */
const record = <Name extends keyof RootScope>(name: Name) => following(name, {}) as Partial<Held<Name>>

/** The session under the names by which the newer views know it; it is kept in `rootScope` alone. */
const state = {
  all_people_unique: list('all_people_unique'),
  // A proxy can stand only for an object, so single values are read by getters, with a fallback
  // for when the session has none.
  get isManager() {
    return rootScope.isManager ?? false
  },
  employee: record('employee'),
  all_companies: list('all_companies'),
  company: record('company'),
  get role() {
    return rootScope.role ?? 'UNDEFINED'
  },
  get isAndroid() {
    return rootScope.isAndroid ?? false
  },
  get isIOS() {
    return rootScope.isIOS ?? false
  },
  get email() {
    return rootScope.email ?? ''
  },
  mastertables: record('mastertables'),
  coinTypes: list('coinTypes'),
  expenseCategories: list('expenseCategories'),
  absenceTypes: list('absenceTypes'),
  states: list('states'),
  relationshipTypes: list('relationshipTypes'),
  countries: list('countries'),
  whoAmI: record('whoAmI'),
  defaultFilter: record('defaultFilter'),
  companyFileTypes: list('companyFileTypes'),
  employeeFileTypes: list('employeeFileTypes'),
  payrollFileTypes: list('payrollFileTypes'),
  employeeUploadFileTypes: list('employeeUploadFileTypes'),
  signDocumentsFileTypes: list('signDocumentsFileTypes'),
  userSignDocumentsFileTypes: list('userSignDocumentsFileTypes'),
  trainingFileTypes: list('trainingFileTypes'),
  prlFileTypes: list('prlFileTypes'),
  contractFileTypes: list('contractFileTypes'),
  get companyDocsBadge() {
    return rootScope.companyDocsBadge ?? ''
  },
  get payrollDocsBadge() {
    return rootScope.payrollDocsBadge ?? ''
  },
  get prlDocsBadge() {
    return rootScope.prlDocsBadge ?? ''
  },
  get trainingDocsBadge() {
    return rootScope.trainingDocsBadge ?? ''
  },
  // The session's key is `contractDocsBadge`, without the s; `setContractsDocsBadge` writes that
  // same key.
  get contractsDocsBadge() {
    return rootScope.contractDocsBadge ?? ''
  },
  get personalDocsBadge() {
    return rootScope.personalDocsBadge ?? ''
  },
  readDocsMap: record('read_documents_map'),
  nationalityCodes: list('nationality_codes'),
  languages: list('languages'),
  get inboxMode() {
    return rootScope.inboxMode ?? 'mine'
  },
}

/** A copy, since the new value may be what `state` gave out, which would then follow itself. */
function copyOf<Value>(value: Value): Value {
  // Spread into an object, a list of two would become a record with the keys 0 and 1.
  if (Array.isArray(value)) return [...(value as unknown[])] as Value
  // `typeof null` is 'object' too; without the check null would turn into an empty record.
  return typeof value === 'object' && value !== null ? { ...value } : value
}

const setterOf =
  <Name extends keyof RootScope>(name: Name) =>
  (value: Held<Name>): void => {
    // The copy is shallow: a new list holds the same entries as the one handed in. Stored
    // uncopied, a proxy from `state` would look itself up in `rootScope` without end.
    rootScope[name] = copyOf(value)
  }

const actions = {
  setAllPeopleUnique: setterOf('all_people_unique'),
  setIsManager: setterOf('isManager'),
  // If the held record is reactive, `toRaw` reaches through the proxy to the plain record, so a
  // caller may hand back `state.employee` itself.
  setEmployee: (employee: Partial<Employee>) => updateEmployee(toRaw(employee) as Employee),
  setAllCompanies: setterOf('all_companies'),
  setCompany: (company: Partial<Company>) => updateCompany(toRaw(company) as Company),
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
  setContractsDocsBadge: setterOf('contractDocsBadge'),
  setPersonalDocsBadge: setterOf('personalDocsBadge'),
  // Reactive, unlike what the other setters store, because read marks are also set on the map
  // itself and views must notice that.
  setReadDocsMap: (map: Held<'read_documents_map'>) => {
    rootScope.read_documents_map = reactive({ ...map })
  },
  setNationalityCodes: setterOf('nationality_codes'),
  setLanguages: setterOf('languages'),
  setInboxMode: setterOf('inboxMode'),
}

/**
 * Worked out at each read, not cached; a computed value that reads one depends on the session
 * through `state`.
 */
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
  // Missing parts are left empty but their spaces stay: Ana Gil without a second last name gives
  // 'Ana Gil ', and no employee gives two spaces.
  get empFullName() {
    const { firstName = '', lastName = '', lastName2 = '' } = state.employee
    return `${firstName} ${lastName} ${lastName2}`
  },
  get noEmployee() {
    return Object.keys(state.employee).length === 0
  },
  // A missing or empty country counts as Spain, so this is also true while no company is held.
  get isSpanishSSN() {
    return !state.company.country || state.company.country === 'ES'
  },
  get hasRelatedCompanies() {
    return Boolean(state.company.related_companies_id?.length)
  },
}

export const appStore = { state, actions, getters }

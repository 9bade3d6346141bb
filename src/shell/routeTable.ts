/** The section a screen belongs to, and with it the tab that stays selected while it shows. */
export type Section = 'company' | 'inbox' | 'tasks' | 'clocking' | 'profile'

/** Asks for the request before its screen opens; "sideMenu" names related companies in that layout only. */
export type RequestFetch = 'related' | 'sideMenu'

/**
 * One entry describes a screen for both layouts. The router uses android or tabs as the route's
 * name, depending on the phone, and skips the entry where that name is undefined. The entry itself
 * travels along as meta.route, from which fetchRequest reads fetch and the screen registry reads
 * template.
 */
export interface ScreenRoute {
  section: Section
  /** Full state names, for the screens that the two layouts call differently. */
  android?: string
  tabs?: string
  /**
   * Has to begin with a slash: the router cuts off the first character to nest the path below its
   * layout, so "/people/:id" is reached at "/tabs/people/:id".
   */
  url: string
  /**
   * Falls back to url. Where the two differ, the other layout's address becomes an alias, so
   * "/android/mydocuments" opens the same screen as "/android/employee-documents".
   */
  androidUrl?: string
  /**
   * A path below templates/ without its ".vue"; loadTemplate throws when there is no such file. A
   * function picks the path from the route's parameters, and the router then loads that screen in
   * a guard before the address is entered.
   */
  template: string | ((params: Record<string, unknown>) => string)
  /** Parameters that the address carries after its "?" when they are given, with their defaults. */
  query?: Record<string, unknown>
  /** Parameters that live in memory only, such as the list that one screen hands to the next. */
  params?: Record<string, unknown>
  /**
   * Without it fetchRequest lets the screen open at once. Related companies are asked for only if
   * rootScope.has_related_companies is set as well.
   */
  fetch?: RequestFetch
}

/** A screen with the same name in both layouts, "app.android_" or "tabsController." before it. */
const screen = (
  section: Section,
  name: string,
  url: string,
  template: ScreenRoute['template'],
  more: Partial<ScreenRoute> = {},
): ScreenRoute => ({
  section,
  android: `app.android_${name}`,
  tabs: `tabsController.${name}`,
  url,
  template,
  ...more,
})

/**
 * The name serves as state name, address and template file unless more says otherwise. With
 * "ticket" and the file "expense_ticket", the screen is tabsController.ticket at
 * "/inbox/ticket/:id" and shows inbox/expense_ticket.
 */
const request = (name: string, more: Partial<ScreenRoute> & { file?: string } = {}) => {
  // The file is taken out because ScreenRoute has no such field. What remains is spread last in
  // screen, so a url given here replaces the derived one, as "/flex-payment/:id" does.
  const { file = name, ...rest } = more
  return screen('inbox', name, `/inbox/${name}/:id`, `inbox/${file}`, rest)
}

/**
 * These show a request opened from a task, with the inbox tab selected although the address begins
 * with "/tasks". Portfolio and process may be missing: "/tasks/inbox/7/inbox/signature/9" gives
 * task_id 7 and id 9.
 */
const fromTask = (name: string, template: string) =>
  screen(
    'inbox',
    `${name}_from_process_task_detail`,
    `/tasks/inbox/:portfolio_template_id?/:process_id?/:task_id/inbox/${name}/:id`,
    template,
  )

/**
 * The calendar holds this very object as its query while clocking spreads a copy, so it must not
 * be changed in place. The keys are those that paramsOf passes together or not at all.
 */
const noDay = { year: null, month: null, day: null }

/**
 * The root addresses in these lists, such as "/company" and "/inbox", must agree with those in
 * sectionAddress, which keeps its own table of them.
 */
const company: ScreenRoute[] = [
  screen('company', 'company', '/company', 'company/company-sections'),
  screen('company', 'documents', '/documents/:filename?', 'documents/document-list'),
  screen('company', 'people', '/people', 'people/people-list'),
  screen('company', 'people-detail', '/people/:id', 'people/people-detail'),
  screen('company', 'calendar', '/calendar', 'company/calendar', {
    query: noDay,
  }),
]

/**
 * The section comes from the entry and not from the address, so "/time-sheet/:id" still belongs to
 * the inbox. Only the entries with a fetch wait for their request before they open.
 */
const inbox: ScreenRoute[] = [
  screen('inbox', 'inbox', '/inbox', 'inbox/inbox'),
  request('absence', { fetch: 'related' }),
  request('sickness', { fetch: 'sideMenu' }),
  request('sickness_vantrel', { fetch: 'sideMenu', file: 'vantrel_sickness' }),
  request('vacation'),
  request('overtime'),
  request('remoting'),
  request('ticket', { file: 'expense_ticket' }),
  request('mileage', { file: 'expense_mileage' }),
  request('allowance', { file: 'expense_allowance' }),
  request('flex_payment', { url: '/flex-payment/:id' }),
  request('signature'),
  request('certified_delivery'),
  request('account_change', { fetch: 'related' }),
  request('time_sheet', { url: '/time-sheet/:id' }),
  request('time_report', { url: '/time-report/:id' }),
  request('form', { file: 'form_request_host' }),
  request('shift_swap', { url: '/shift-swap/:id' }),
  screen('inbox', 'basic_request', '/inbox/v2/request/:type/:id', 'inbox/basic_request_host'),
  fromTask('signature', 'inbox/signature'),
  fromTask('certified_delivery', 'inbox/certified_delivery'),
  fromTask('form', 'inbox/form_request_host'),
]

/**
 * In the address of task_detail a single value is the task: "/tasks/inbox/5" gives id 5. With two
 * values the first is the portfolio, and only with three is the process filled too.
 */
const tasks: ScreenRoute[] = [
  screen('tasks', 'task_menu', '/tasks', 'tasks/task_menu'),
  screen('tasks', 'task_inbox', '/tasks/inbox', 'tasks/task_inbox'),
  screen(
    'tasks',
    'task_detail',
    // A notification knows only the task, not its portfolio and process.
    '/tasks/inbox/:portfolio_template_id?/:process_id?/:id',
    'tasks/task_detail',
  ),
  screen('tasks', 'process_list', '/tasks/portfolios/:portfolio_template_id', 'tasks/process_list'),
  screen(
    'tasks',
    'process_detail',
    '/tasks/portfolios/:portfolio_template_id/processes/:process_id',
    'tasks/process_detail',
  ),
]

/**
 * The two lists receive their clockings in memory, so the address alone leaves them with the empty
 * default. The clocking screen takes its state from the query instead, under the same names that
 * paramsOf uses for a day and its request.
 */
const clocking: ScreenRoute[] = [
  screen('clocking', 'clocking_person_detail', '/clocking/person', 'clocking/clocking_person_detail', {
    params: { clockings: [] },
  }),
  screen(
    'clocking',
    'all_team_clockings_list',
    '/clocking/allteamclockings',
    'clocking/all_team_clockings_list',
    { android: 'app.all_team_clockings_list', params: { clockings: [] } },
  ),
  screen('clocking', 'clocking', '/clocking', 'clocking/clocking', {
    query: { request_id: null, showModalDetail: null, team: null, ...noDay },
  }),
]

/**
 * An android name is spelt out where the derived one would not fit: myTraining would otherwise
 * become "app.android_myTraining". For preferences, tabs must be set to undefined explicitly,
 * since leaving it out would keep the name that screen derives. The pattern of type in
 * profile_expenses_detail_request admits three words, and each needs its own inbox/expense_ file.
 */
const profile: ScreenRoute[] = [
  screen('profile', 'profile', '/profile', 'profile/profile'),
  screen('profile', 'payroll', '/payroll-list/:filename?', 'payroll/payroll-list'),
  screen('profile', 'employeeDocuments', '/mydocuments', 'documents/my-document-list', {
    android: 'app.android_employee_documents',
    androidUrl: '/employee-documents',
  }),
  screen('profile', 'myTraining', '/my-training', 'profile/my-training', {
    android: 'app.android_my_training',
  }),
  screen('profile', 'myPrlDocs', '/my-prl-docs', 'profile/my-prl-docs', {
    android: 'app.android_my_prl_docs',
  }),
  screen('profile', 'myContractsDocs', '/my-contracts-docs', 'profile/my-contracts-docs', {
    android: 'app.android_my_contracts_docs',
  }),
  screen('profile', 'additionalData', '/additional-data', 'profile/additional_profile_data', {
    android: 'app.android_additional_data',
  }),
  screen('profile', 'vacationData', '/vacation-data', 'profile/vacation_profile_data', {
    android: 'app.android_vacation_data',
  }),
  screen('profile', 'personal_matter_data', '/personal-matter', 'profile/personal_matter_profile_data'),
  screen('profile', 'legalData', '/legal-data', 'profile/legal_profile_data', {
    android: 'app.android_legal_data',
  }),
  screen('profile', 'holders', '/holders', 'profile/holders_profile_data'),
  screen('profile', 'profile_pin', '/profile_pin', 'profile/pin'),
  screen(
    'profile',
    'profile_language',
    // Misspelt for as long as links to it exist.
    '/profile_languge',
    'profile/language',
    { androidUrl: '/profile_language' },
  ),
  screen('profile', 'preferences', '/preferences', 'profile/android_preferences', {
    tabs: undefined,
  }),
  screen('profile', 'profile_flex_payment', '/flex-payment', 'profile/flex_payment_profile_data'),
  screen('profile', 'profile_expenses', '/expenses', 'profile/expenses_profile_data'),
  screen('profile', 'profile_expenses_detail', '/expenses_detail', 'profile/expenses_detail_profile_data', {
    params: { month_expenses: [], title: null },
  }),
  screen(
    'profile',
    'profile_expenses_detail_request',
    '/expenses_detail/:type(ticket|mileage|allowance)/:id',
    ({ type }) => `inbox/expense_${String(type)}`,
  ),
  screen('profile', 'profileShifts', '/profile-shifts/:id?', 'profile/profile_shifts', {
    android: 'app.android_profile_shifts',
    androidUrl: '/profile_shifts',
  }),
  screen('profile', 'profileCustomShifts', '/profile-custom-shifts/:id?', 'profile/profile_custom_shifts', {
    android: 'app.android_profile_custom_shifts',
    androidUrl: '/profile_custom_shifts',
  }),
  screen('profile', 'profile_clocking', '/profile_clocking', 'profile/clocking_profile_data'),
  screen('profile', 'profile_my_clockings', '/my_clockings', 'profile/my_clockings_data'),
  screen('profile', 'profile_my_clockings_month', '/my_clockings_month', 'profile/my_clockings_month_data', {
    params: { clocking_month: null },
  }),
  screen('profile', 'profile_clocking_day', '/profile_clocking_day', 'profile/clocking_day_profile_data', {
    params: { month_clockings: [], title: null },
  }),
  screen(
    'profile',
    'profile_clocking_day_detail',
    '/profile_clocking_day_detail',
    'profile/clocking_day_detail_profile_data',
    { params: { day_clockings: [], title: null } },
  ),
  screen('profile', 'profile_qr', '/profile_qr', 'profile/qr'),
]

/** Every screen of the signed-in app, in the order in which an address is looked up. */
export const screens: ScreenRoute[] = [...company, ...inbox, ...tasks, ...clocking, ...profile]

import { isNewViewsUser } from '@/core/companies'
import { eventBus } from '@/core/eventBus'
import { hideLoading, showLoading } from '@/core/loadingOverlay'
import { rootScope } from '@/core/rootScope'
import { keyboard } from '@/platform/keyboard'
import { LoadDataService } from '../session/LoadDataService'

const screensWithoutTabs = [
  'company/calendar',
  'tasks/task_detail',
  'tasks/task_inbox',
  'tasks/process_list',
  'tasks/process_detail',
]

/** The requests are loaded when somebody first wants to see them. */
async function loadFirstRequests(): Promise<void> {
  // Users of the newer views have a list of their own on the screen, which loads by itself.
  if (!isNewViewsUser()) showLoading()
  const load = LoadDataService.appLoadRequests()
  rootScope.loadDataPromise = load
  // The inbox waits on the published load before it builds its filters.
  eventBus.emit('updateFilters')
  try {
    await load
    eventBus.emit('finishedLoadData')
  } catch {
    console.log('The requests could not be loaded')
  } finally {
    if (rootScope.loadDataPromise === load) delete rootScope.loadDataPromise
    hideLoading()
  }
}

/** What the layout does whenever a screen is entered, told by the screen's template: it has one in both layouts. */
export function screenEntered(template: string): void {
  if (template === 'inbox/inbox' && !rootScope.requests) void loadFirstRequests()

  rootScope.hideTabs = screensWithoutTabs.includes(template)

  // The people list has a search field and nothing to jump to.
  keyboard?.showAccessoryBar(template !== 'people/people-list')
  keyboard?.allowScroll(false)

  eventBus.emit(template === 'clocking/clocking' ? 'clockingTabHasLoaded' : 'clockingTabHasUnLoaded')
  eventBus.emit(template === 'profile/qr' ? 'qr-view-loaded' : 'qr-view-unloaded')
}

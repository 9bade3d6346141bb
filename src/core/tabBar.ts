/** The side-menu layout has none. */
const tabBar = () => document.querySelector('.tab-nav.tabs')

/** For whatever covers the whole screen; the flag `hideTabs` of the session says which screens have no bar at all. */
export const hideTabBar = (): void => tabBar()?.classList.add('hidden')
export const showTabBar = (): void => tabBar()?.classList.remove('hidden')

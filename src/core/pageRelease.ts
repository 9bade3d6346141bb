const overlays = 'ion-alert, ion-action-sheet, ion-loading, ion-modal, ion-popover'

/**
 * While something lies over the page, Ionic hides the page from screen readers. It forgets to show it again when two
 * of these things close at the same time, as an indicator and the dialog after it.
 */
function releasePage({ target }: Event): void {
  const others = [...document.querySelectorAll(overlays)].filter((overlay) => overlay !== target)
  if (others.some((overlay) => !overlay.classList.contains('overlay-hidden'))) return
  document.querySelector('ion-app > ion-router-outlet')?.removeAttribute('aria-hidden')
  document.body.classList.remove('backdrop-no-scroll')
}

for (const kind of ['Alert', 'ActionSheet', 'Loading', 'Modal', 'Popover']) {
  document.addEventListener(`ion${kind}DidDismiss`, releasePage)
}

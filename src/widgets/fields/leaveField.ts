/**
 * Has the field that the user is in take over what he has typed, as if he had left it: on some phones a tap on a button
 * leaves the focus where it is. Completes when the record holds it.
 */
export async function leaveField(): Promise<void> {
  if (document.activeElement instanceof HTMLElement) document.activeElement.blur()
  await new Promise((resolve) => setTimeout(resolve))
}

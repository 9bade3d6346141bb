import { nextTick } from 'vue'
import './choices.css'

/** A control turns as it is tapped; should the view have refused the change, it has to turn back. */
export async function showAsGiven(control: EventTarget | null, isChecked: () => boolean): Promise<void> {
  await nextTick()
  if (control) (control as HTMLInputElement).checked = isChecked()
}

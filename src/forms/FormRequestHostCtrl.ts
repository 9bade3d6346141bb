import { onIonViewWillEnter } from '@ionic/vue'
import { ref } from 'vue'
import { goBack, stateParams } from '@/core/navigation'
import { reloadRequest } from '@/requests/classic/saves'

/** The screen of the survey, test or evaluation that its address names. Each time it is entered it begins anew. */
export function FormRequestHostCtrl() {
  const { id } = stateParams() as { id: string }
  const visits = ref(0)
  onIonViewWillEnter(() => void visits.value++)
  return { id, visits, goBack: () => goBack(), reloadRequest }
}

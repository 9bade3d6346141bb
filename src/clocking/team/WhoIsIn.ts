import { computed, ref } from 'vue'
import { rootScope } from '@/core/rootScope'
import type { Employee } from '@/core/types'
import { t } from '@/l10n/translator'
import { SingleModal } from '@/widgets/modals/singleModal'
import { showErrorMessage } from '@/widgets/messages/toasts'
import { clockingSettings } from '../clockingSettings'
import type { TeamClockings } from './TeamClockings'
import { involvedPeople, isBrokenAbsence, presenceToday, type AbsenceOfDay } from './whoIsInRules'

/** Who of the team is at work now; some companies also let the members of a team see each other. */
export function WhoIsIn(team: Pick<TeamClockings, 'people'>) {
  const modal = SingleModal()
  const mode = ref('working')

  const involved = computed(() =>
    clockingSettings().show_who_is_in_for_involved
      ? involvedPeople(rootScope.employee?._id, rootScope.company?.teams)
      : new Set<string>(),
  )

  function peopleToShow(): Employee[] {
    const others = (rootScope.all_people_unique ?? []).filter(
      ({ _id, ceaseDate, deleteDate }) => involved.value.has(_id) && !ceaseDate && !deleteDate,
    )
    return [...new Set([...team.people.value, ...others])]
  }

  async function showWhoIsIn(): Promise<void> {
    const people = peopleToShow()
    const absences = people.flatMap((person) => (person.absences ?? []) as AbsenceOfDay[])
    const broken = absences.find(isBrokenAbsence)
    if (broken) {
      showErrorMessage(
        `${t('toasts.error_code')}${broken.request_id ?? ''} . ${t('toasts.contact_manager')}`,
        'top',
        'long',
      )
    }
    await modal.open(() => import('@/templates/clocking/who-is-in-modal.vue'), {
      people: people.map((person) => presenceToday(person)),
      lastMode: mode,
    })
  }

  return { isOpenToInvolved: computed(() => involved.value.size > 0), showWhoIsIn }
}

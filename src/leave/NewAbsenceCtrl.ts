import { computed, nextTick, reactive } from 'vue'
import { rootScope } from '@/core/rootScope'
import { t } from '@/l10n/translator'
import type { AnyRequest } from '@/requests/classic/AnyRequestCtrl'
import { WizardHandler } from '@/widgets/wizard/WizardHandler'
import { absenceSettings, allowedAbsenceTypes, skipsDocument } from './classicAbsence/absenceTypes'
import { changeType, isInvalidDates, stepsOfAbsence } from './classicAbsence/newAbsence'

/** Filing an absence, step by step. */
export function NewAbsenceCtrl(screen: AnyRequest) {
  // The menu of requests may have served another absence before; what was written before a conflict is there again.
  screen.showHours(Boolean(screen.data.startTime))

  const type = computed(() => screen.data.absence_type)

  /** Asks for the way of counting that the type allows, and goes on. */
  async function chooseType(code: string): Promise<void> {
    const { hide_days, hide_hours } = absenceSettings(code) ?? {}
    // Whoever only comes back to look at the types keeps his choice.
    if (code !== type.value || hide_days || hide_hours) screen.showHours(Boolean(hide_days))
    screen.edit((request) => changeType((request.data ??= {}), code))
    // The steps that this type leaves out are known to the wizard once they are drawn.
    await nextTick()
    WizardHandler.wizard('absence')?.next()
  }

  return reactive({
    types: computed(
      () => rootScope.absenceTypes?.filter((row) => row.code !== 'birth' && allowedAbsenceTypes(row)) ?? [],
    ),
    steps: computed(() =>
      stepsOfAbsence(
        type.value,
        skipsDocument(type.value),
        rootScope.company?.parametrization,
        absenceSettings(type.value),
      ),
    ),
    titles: {
      type: t('absence-modals.absence-type'),
      document: t('absence-modals.document'),
      dates: t('absence-modals.date'),
      details: 'Datos',
      people: t('absence-modals.chiefs'),
      end: t('absence-modals.end'),
    },
    isInvalidDates: computed(() => isInvalidDates(screen.data, screen.hours)),
    chooseType,
  })
}

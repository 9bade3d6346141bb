import { computed } from 'vue'
import { isNewViewsUser } from '@/core/companies'
import { rootScope } from '@/core/rootScope'
import { t } from '@/l10n/translator'
import { additionalRows } from './additionalRows'
import { openForm } from './forms/openForm'

export function AdditionalProfileDataCtrl() {
  const isNewer = isNewViewsUser()

  const rows = computed(() => {
    const { employee, company, role } = rootScope
    if (!employee) return []
    const isFixed = company?.parametrization.disable_edit_employee
    return additionalRows(employee, {
      isNewer,
      t,
      edit: isFixed ? undefined : (form) => openForm(form, isNewer),
      isCompany: role === 'company',
    })
  })

  return { rows }
}

import { rootScope } from '@/core/rootScope'
import { calculate_policies } from '@/quadrant/policies'

/** The schedule in force for the signed-in employee. */
export function displayCurrentScheduleName(): string {
  const { fixedMobileDatesEmp: employee, fixedMobileDatesComp: company } = rootScope
  return (company && calculate_policies(employee, company).schedule?.name) || 'Ninguna'
}

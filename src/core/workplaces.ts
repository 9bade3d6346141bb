import { findBy } from './lookup'
import type { Company, Employee, Workplace } from './types'

/** Where the employee works, by his contract. */
export const workplaceOf = (
  employee: Pick<Employee, 'contract_data'> | undefined,
  company: Pick<Company, 'workplaces'> | undefined,
): Workplace | undefined => findBy(company?.workplaces, '_id', employee?.contract_data?.workerplace)

import type { FileTypeList } from '@/core/documentNames'
import { settings } from '@/core/settings'
import type { Company } from '@/core/types'

interface DocumentGroup {
  fileTypes: FileTypeList
  list: string
  badge: string
  hiddenBy?: string
}

/**
 * The sections into which the company's documents and the employee's own are sorted: the types of file that belong to
 * each, where the session keeps its documents and how many of them are unread, and the company's switch that hides them.
 */
export const documentGroups = {
  company: {
    fileTypes: 'companyFileTypes',
    list: 'userCompanyDocuments',
    badge: 'companyDocsBadge',
    hiddenBy: 'hide_company_docs',
  },
  personal: {
    fileTypes: 'employeeFileTypes',
    list: 'userPersonalDocuments',
    badge: 'personalDocsBadge',
    hiddenBy: 'hide_personal_docs',
  },
  payroll: {
    fileTypes: 'payrollFileTypes',
    list: 'payrollDocuments',
    badge: 'payrollDocsBadge',
    hiddenBy: 'hide_payroll_docs',
  },
  prl: {
    fileTypes: 'prlFileTypes',
    list: 'userPrlDocuments',
    badge: 'prlDocsBadge',
    hiddenBy: 'hide_personal_docs',
  },
  training: {
    fileTypes: 'trainingFileTypes',
    list: 'userTrainingDocuments',
    badge: 'trainingDocsBadge',
  },
  contracts: {
    fileTypes: 'contractFileTypes',
    list: 'userContractDocuments',
    badge: 'contractDocsBadge',
    hiddenBy: 'hide_personal_docs',
  },
} as const satisfies Record<string, DocumentGroup>

export type DocumentGroupName = keyof typeof documentGroups

/** Whether the company gives its people no way to these documents. */
export function isGroupHidden(
  name: DocumentGroupName,
  company: Partial<Pick<Company, '_id' | 'parametrization'>> | undefined,
): boolean {
  if (name === 'company' && company?._id && company._id === settings.alwaysShowDocumentsCompanyId)
    return false
  const { hiddenBy }: DocumentGroup = documentGroups[name]
  const switches = company?.parametrization ?? {}
  return Boolean(switches.clocking_only || (hiddenBy && switches[hiddenBy]))
}

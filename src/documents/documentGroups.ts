import type { FileTypeList } from '@/core/documentNames'

/**
 * The sections into which the company's documents and the employee's own are sorted: the types of file that belong to
 * each, and where the session keeps its documents and how many of them are unread.
 */
export const documentGroups = {
  company: {
    fileTypes: 'companyFileTypes',
    list: 'userCompanyDocuments',
    badge: 'companyDocsBadge',
  },
  personal: {
    fileTypes: 'employeeFileTypes',
    list: 'userPersonalDocuments',
    badge: 'personalDocsBadge',
  },
  payroll: {
    fileTypes: 'payrollFileTypes',
    list: 'payrollDocuments',
    badge: 'payrollDocsBadge',
  },
  prl: {
    fileTypes: 'prlFileTypes',
    list: 'userPrlDocuments',
    badge: 'prlDocsBadge',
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
  },
} as const satisfies Record<string, { fileTypes: FileTypeList; list: string; badge: string }>

export type DocumentGroupName = keyof typeof documentGroups

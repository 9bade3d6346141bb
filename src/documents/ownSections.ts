import type { FileTypeList, TypeDisplay } from '@/core/documentNames'
import type { DocumentGroupName } from './documentGroups'
import { classicPayrollUtils, payrollUtils } from './payrollUtils'

export interface OwnSection {
  group: DocumentGroupName
  title: string
  emptyLabel: string
  /** How each type is shown, in the newer view and on the classic screen. */
  displays?: Record<string, TypeDisplay | undefined>
  classicDisplays?: Record<string, TypeDisplay | undefined>
  /** The types that the employee may upload and delete. */
  canDeleteDocType?: FileTypeList
}

export type OwnSectionName = 'MyDocsView' | 'PayrollView' | 'PrlView' | 'TrainingView' | 'ContractsView'

const nothing = 'you-dont-have-any-documents-available-for-download'

/** The employee's own documents, by the name of the list that shows them; texts are keys of the catalogue. */
export const ownSections: Record<OwnSectionName, OwnSection> = {
  MyDocsView: {
    group: 'personal',
    title: 'my-profile.my-documents',
    emptyLabel: `my-document-list.${nothing}`,
    canDeleteDocType: 'employeeUploadFileTypes',
  },
  PayrollView: {
    group: 'payroll',
    title: 'payroll-list.payroll',
    emptyLabel: 'payroll-list.you-dont-have-received-any-payroll-yet',
    displays: payrollUtils,
    classicDisplays: classicPayrollUtils,
  },
  PrlView: { group: 'prl', title: 'my-profile.my-prl', emptyLabel: `my-prl.${nothing}` },
  TrainingView: { group: 'training', title: 'my-profile.my-training', emptyLabel: `my-training.${nothing}` },
  ContractsView: {
    group: 'contracts',
    title: 'my-profile.my-contracts',
    emptyLabel: `my-contracts.${nothing}`,
  },
}

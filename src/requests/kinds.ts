import {
  airplaneOutline,
  alarmOutline,
  bandageOutline,
  briefcaseOutline,
  bulbOutline,
  calendarOutline,
  cardOutline,
  carOutline,
  chatbubblesOutline,
  checkmarkDoneOutline,
  clipboardOutline,
  createOutline,
  documentTextOutline,
  giftOutline,
  homeOutline,
  hourglassOutline,
  mailOpenOutline,
  peopleOutline,
  receiptOutline,
  restaurantOutline,
  sunnyOutline,
  swapHorizontalOutline,
  timeOutline,
} from 'ionicons/icons'
import type { Company, CompanyParametrization, FileType, Request } from '@/core/types'

/** As what a file is kept: the type is part of its address, the label part of its name. */
export type UploadType = Pick<FileType, 'type' | 'label'>

/** What is plainly so for a kind of request; what depends on anything is a rule, and a function elsewhere. */
export interface KindFacts {
  icon: string
  /** The type that the backend gives it, where that covers several kinds. */
  type?: string
  /** Its name in the menu of new requests; a kind without one is only sent by the backend. */
  option?: string
  /** Its name above a request in the newer views, where that is not the usual one. */
  title?: string
  /** Which screens have it: the newer only, or both, as the company says; otherwise the classic ones. */
  views?: 'newer' | 'both'
  /** Users of the newer views write and see it in one form. */
  hasSharedForm?: true
  /** The classic form, where it is a single page; the others lead through steps. */
  page?: string
  /** As what its pictures are kept. The label is that of the files that the backend has, in any language. */
  pictures?: UploadType
  /** It can be booked to a project. */
  hasProject?: true
  /** The administration handles it, so nobody is asked to approve it. */
  hasNoApprovers?: true
  /** Whoever was told of the last one is told again. */
  informsPeople?: true
  /** Nobody has to decide: it is finished by being sent. */
  isDoneOnceSent?: true
  /** It is a conversation itself, or leaves nothing to talk about. */
  hasNoComments?: true
  /** The newer inbox lists it by its subtypes, or not at all. */
  hasNoFilter?: true
  /** The classic inbox offers it in its filter only while the list holds one. */
  isFilteredWhenListed?: true
}

export const attachment: UploadType = { type: 'attachments', label: 'Adjunto' }
const ticket = {
  icon: receiptOutline,
  views: 'both',
  pictures: { type: 'expense_report', label: 'Justificante gasto' },
  hasProject: true,
} as const satisfies KindFacts
const form = { icon: documentTextOutline, type: 'form' } as const satisfies KindFacts

/** One row for each kind, in the order of the menu. */
const kinds = {
  account_change: {
    icon: cardOutline,
    option: 'any-request.account-change-option',
    hasNoApprovers: true,
    hasNoComments: true,
  },
  sickness: {
    icon: bandageOutline,
    option: 'any-request.sickness-leave-option',
    views: 'both',
    pictures: { type: 'sickness_report', label: 'Parte de Baja' },
  },
  absence: {
    icon: calendarOutline,
    option: 'any-request.absence-leave-option',
    views: 'both',
    pictures: { type: 'absence_report', label: 'Justificante' },
    informsPeople: true,
  },
  expense: { ...ticket, option: 'any-request.expense-option', page: 'expenses-modal', hasNoFilter: true },
  ticket: { ...ticket, type: 'expense' },
  mileage: {
    icon: carOutline,
    type: 'expense',
    option: 'any-request.mileage-option',
    title: 'expense-mileage.mileage',
    views: 'both',
    hasSharedForm: true,
    page: 'mileage-modal',
    hasProject: true,
  },
  allowance: {
    icon: restaurantOutline,
    type: 'expense',
    option: 'any-request.allowance-option',
    title: 'expense-allowance.allowances',
    views: 'both',
    page: 'allowance-modal',
    hasProject: true,
  },
  vacation: {
    icon: sunnyOutline,
    option: 'any-request.vacation-option',
    page: 'vacation-modal',
    informsPeople: true,
  },
  overtime: {
    icon: alarmOutline,
    option: 'any-request.overtime-option',
    views: 'both',
    page: 'overtime-modal',
    hasProject: true,
  },
  remoting: {
    icon: homeOutline,
    option: 'any-request.remoting-option',
    views: 'both',
    hasSharedForm: true,
    page: 'remoting-modal',
    informsPeople: true,
  },
  flex_payment: { icon: giftOutline, option: 'any-request.flex-payment-option', hasNoApprovers: true },
  time_sheet: {
    icon: clipboardOutline,
    option: 'any-request.time-sheet-option',
    pictures: { type: 'time_sheet_report', label: 'Justificante horas' },
    hasNoApprovers: true,
  },
  shift_swap: {
    icon: swapHorizontalOutline,
    option: 'any-request.shift-swap-option',
    page: 'shift_swap-modal',
    isFilteredWhenListed: true,
  },
  signature: {
    icon: createOutline,
    option: 'any-request.signature-option',
    pictures: { type: 'generic_sign', label: 'Documento genérico firmado' },
    hasNoComments: true,
  },
  time_report: {
    icon: hourglassOutline,
    option: 'any-request.time-report-option',
    page: 'time_report-modal',
  },
  question_and_answer: {
    icon: chatbubblesOutline,
    option: 'question_and_answer',
    views: 'newer',
    pictures: attachment,
    hasNoComments: true,
  },
  suggestion: {
    icon: bulbOutline,
    option: 'suggestion',
    views: 'newer',
    pictures: attachment,
    isDoneOnceSent: true,
    hasNoComments: true,
  },
  custom_vek: {
    icon: airplaneOutline,
    option: 'common.custom_vek',
    views: 'newer',
    hasSharedForm: true,
  },
  change_manager: {
    icon: peopleOutline,
    option: 'header.change_manager',
    title: 'header.change_manager',
    views: 'newer',
    isDoneOnceSent: true,
    hasNoComments: true,
  },
  shift_confirmation: {
    icon: checkmarkDoneOutline,
    title: 'shift-confirmation.header',
    views: 'newer',
    isFilteredWhenListed: true,
  },
  certified_delivery: { icon: mailOpenOutline, hasNoComments: true, isFilteredWhenListed: true },
  form: { icon: documentTextOutline, hasNoFilter: true },
  survey: form,
  test: form,
  evaluation: form,
  clocking: { icon: timeOutline, hasNoFilter: true },
} as const satisfies Record<string, KindFacts>

export type Kind = keyof typeof kinds

const unknown: KindFacts = { icon: briefcaseOutline }

/** The backend may know kinds that this app doesn't. */
export const factsOf = (kind: string): KindFacts =>
  Object.hasOwn(kinds, kind) ? kinds[kind as Kind] : unknown

/** The kind of a request: expenses are of three. */
export function kindOf({ type, subtype }: Pick<Request, 'type' | 'subtype'>): string {
  if (type !== 'expense') return type
  return subtype && subtype !== 'ticket' ? subtype : 'expense'
}

/** Whether the newer screens show and write it; of kinds that both have, the company decides. */
export function isShownByNewer(kind: string, company: Pick<Company, 'parametrization'> | undefined): boolean {
  const { views } = factsOf(kind)
  return views === 'newer' || Boolean(views && company?.parametrization.show_new_mobile_requests)
}

/** Whether pictures can be added to it in the newer views. */
export const takesPictures = (kind: string, settings: Partial<CompanyParametrization> = {}): boolean =>
  Boolean(factsOf(kind).pictures) && !(kind === 'sickness' && settings.hide_sickness_upload)

/** Whether people can talk about it. */
export const takesComments = (kind: string, settings: Partial<CompanyParametrization> = {}): boolean =>
  !factsOf(kind).hasNoComments && !settings.disable_comments

/** In the order of the menu. */
export const allKinds = Object.keys(kinds) as Kind[]

/** Those of which a fact holds. */
export const kindsWith = (fact: keyof KindFacts): Kind[] => allKinds.filter((kind) => factsOf(kind)[fact])

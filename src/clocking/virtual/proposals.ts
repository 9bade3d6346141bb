import dayjs from 'dayjs'
import { fromUTC } from '@/core/dates'
import { rootScope } from '@/core/rootScope'
import type { QuadrantEvent, QuadrantWorker } from '@/quadrant/types'
import { asksBackend, ownAccount } from '../balance/ownAccount'
import { clockingSettings } from '../clockingSettings'
import { requestEngineWeek } from '../engineWeek'

/** A clocking that the time account proposes for a day on which nobody clocked. */
export interface VirtualClocking extends QuadrantEvent {
  request_id: string
  startDate: Date
  stopDate: Date
  /** Ticked, to be confirmed. */
  selected?: boolean
}

/** How far back the phone looks; the backend looks through this year. */
const daysBack = 124

/** Companies propose clockings to everybody or to those whom they have chosen. */
function areProposed(): boolean {
  const { create_virtual_clocking, create_virtual_clocking_employee } = clockingSettings()
  const isChosen = create_virtual_clocking_employee && rootScope.employee?.create_virtual_clocking
  return Boolean(create_virtual_clocking || isChosen)
}

function proposalsOf(worker: QuadrantWorker | undefined): VirtualClocking[] {
  if (!worker) throw new Error('There is no account of the employee')
  return worker.events.filter(
    (event): event is VirtualClocking => event.request_type === 'clocking' && Boolean(event.virtual),
  )
}

async function proposalsOfBackend(): Promise<VirtualClocking[]> {
  const year = new Date().getFullYear()
  const { workers } = await requestEngineWeek({ start: new Date(year, 0, 1), end: new Date(year, 11, 31) })
  const worker = workers.find(({ _id }) => _id === rootScope.employee?._id)
  return proposalsOf(worker).map((event) => ({
    ...event,
    startDate: fromUTC(event.startDate),
    stopDate: fromUTC(event.stopDate),
  }))
}

async function proposalsOfPhone(): Promise<VirtualClocking[]> {
  const today = dayjs()
  const dates = {
    $gte: today.subtract(daysBack, 'day').startOf('day').toDate(),
    $lte: today.endOf('day').toDate(),
  }
  // The engine's own records, which it hands out again, stay free of ticks.
  return proposalsOf(await ownAccount({ dates, group_by: { time: 'day', dimension: 'employees' } })).map(
    (event) => ({ ...event }),
  )
}

/** The latest day first. */
export async function loadProposals(): Promise<VirtualClocking[]> {
  if (!rootScope.employee?._id || !areProposed()) return []
  const proposals = await (asksBackend() ? proposalsOfBackend() : proposalsOfPhone())
  return proposals.sort((one, other) => other.startDate.getTime() - one.startDate.getTime())
}

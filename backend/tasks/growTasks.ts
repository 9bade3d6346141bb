/*
 * Replaces the tasks in a store with any number of generated ones, grouped into processes of 25.
 * All are about the same employee and go to one role, and ids and due dates follow from the index
 * and the moment given, so a repeated run with the same arguments gives the same records.
 */
import { idOf } from '../ids.ts'
import { companyId, employeeId } from '../sample/ids.ts'
import type { Store } from '../store.ts'
import { roleId } from './functionalRoles.ts'
import { moduleId } from './sampleTasks.ts'

const TASKS_OF_A_PROCESS = 25

/** Gives human resources of the first sample company this many tasks to do, and takes all others away. */
export function growTasks(store: Store, count: number, now: Date): void {
  // The list is a copy, so records can be removed while it is walked. A count of 0 leaves the
  // store without tasks.
  for (const { _id } of store.list('human_tasks')) store.remove('human_tasks', _id)
  const common = {
    companies_id: companyId('miravalle'),
    employees_id: [employeeId('miravalle', 'nadia.haddad@miravalle.example')],
    create_date: now.toISOString(),
  }
  for (let index = 0; index < count; index++) {
    const place = Math.floor(index / TASKS_OF_A_PROCESS)
    const process_id = idOf(`grown process:${place}`)
    // The first task of each group saves the process ahead of itself. With 60 tasks this happens
    // at 0, 25 and 50, and the third process holds only ten.
    if (index % TASKS_OF_A_PROCESS === 0) {
      store.save('human_tasks', {
        ...common,
        _id: process_id,
        type: 'process',
        name: `Incorporación ${place + 1}`,
        portfolio_template_id: moduleId('miravalle', 'Onboarding'),
      })
    }
    // Ids are 24 digits that grow with the index, from 60000000 followed by zeros. Due dates run
    // from ten days ago to 49 days ahead and start over after 60 tasks, so some are overdue.
    store.save('human_tasks', {
      ...common,
      _id: (0x60000000 + index).toString(16).padEnd(24, '0'),
      type: 'task',
      name: `Preparar el puesto ${index + 1}`,
      status: 'to_do',
      process_id,
      due_date: new Date(now.getTime() + ((index % 60) - 10) * 86_400_000).toISOString(),
      functional_roles: [roleId('miravalle', 'Recursos Humanos')],
    })
  }
}

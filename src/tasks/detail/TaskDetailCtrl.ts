import { computed, ref, shallowRef } from 'vue'
import { appStore } from '@/core/appStore'
import { ComponentCrudService } from '@/core/ComponentCrudService'
import { eventBus } from '@/core/eventBus'
import { goBack } from '@/core/navigation'
import type { RequestComment, RequestDocument } from '@/core/types'
import { i18n } from '@/l10n/translator'
import { showActionSheet } from '@/platform/actionSheet'
import { showConfirm } from '@/platform/dialogs'
import { oneStepAtATime } from '@/requests/confirmations'
import { withComment } from '@/requests/comments/commentField'
import { uploadPicture } from '@/requests/documents/recordFiles'
import { carryEdits } from '@/held/carryEdits'
import { holdRecord, type Save } from '@/held/holdRecord'
import { deleteRequestFile } from '@/requests/newer/pictureUpload'
import { showErrorMessage, showErrorToast } from '@/widgets/messages/toasts'
import { assignableRoles, printFunctionalRoles } from '../functionalRoles'
import { listHumanTasks } from '../taskCalls'
import { statusSteps, taskRights } from '../taskRights'
import type { HumanTask, TaskAction, TaskStatus } from '../taskTypes'

const tasks = new ComponentCrudService<HumanTask>('human_tasks')

type TaskSave = Save<HumanTask, TaskAction>

const statusAfter: Partial<Record<TaskAction, TaskStatus>> = {
  start: 'in_progress',
  close: 'done',
  cancel: 'canceled',
  reopen: 'to_do',
}

const text = (name: string) => i18n.t(`task_inbox.task_detail.${name}`)

/** A task on the screen: what the user may do with it, and the saving of what he does. */
export function TaskDetailCtrl(taskId: string, processId?: string) {
  const client = {
    async detail(id: string) {
      const [task] = await listHumanTasks({
        filter: { _id: id },
        filter_opts: null,
        projection: null,
        ...(processId && { from_process_list: true }),
      })
      if (!task) throw new Error('The task is gone, or no longer for this user')
      return task
    },
    upsert: (record: HumanTask, params: Record<string, unknown>) => tasks.upsert(record, params),
  }
  /** The backend says which status follows. */
  const isTaken = ({ status }: HumanTask, _: HumanTask, action: TaskAction) => status === statusAfter[action]
  const held = holdRecord(client, { isTaken })
  /** Changes of fields that wait for their turn to be stored: they show, and what is changed next builds on them. */
  const waiting = shallowRef<((task: HumanTask) => void)[]>([])
  const task = computed(() => {
    const shown = held.record.value && { ...held.record.value }
    if (shown) for (const change of waiting.value) change(shown)
    return shown
  })
  const rights = computed(() => task.value && taskRights(task.value))
  const { isBusy, guarded } = oneStepAtATime()

  const hasFailed = ref(false)
  const isLoading = ref(false)
  async function load(): Promise<void> {
    hasFailed.value = false
    isLoading.value = true
    try {
      await held.load(taskId)
    } catch (failure) {
      console.error('The task could not be loaded', failure)
      hasFailed.value = true
    }
    isLoading.value = false
  }
  void load()

  /** True once it is stored. */
  async function save(step: TaskSave): Promise<boolean> {
    const status = task.value?.status
    try {
      await held.save(step)
      void load()
      return true
    } catch (failure) {
      console.error('The task could not be saved', failure)
      // Somebody else has moved the task on: there may be nothing left to try again.
      if (task.value?.status !== status) showErrorMessage(i18n.t('toasts.changed_meanwhile'), 'bottom')
      else showErrorToast('bottom')
      return false
    }
  }

  const takeStep = (action: TaskAction) => save({ action })

  /** Stored is what differs from `seen`: since then a change before it may have failed, or others may have added a role. */
  async function setField<Field extends 'begin_date' | 'due_date' | 'functional_roles'>(
    field: Field,
    value: HumanTask[Field],
    seen = task.value?.[field],
  ) {
    const change = (record: HumanTask) => carryEdits({ [field]: seen }, { [field]: value }, record)
    waiting.value = [...waiting.value, change]
    await save({ changes: change })
    waiting.value = waiting.value.filter((other) => other !== change)
  }

  const completeTask = (action: TaskAction) =>
    guarded(async () => {
      const answer = await showConfirm({
        title: text(`status.action-${action}-title`),
        message: text(`status.action-${action}-message`),
        buttons: [text(`status.action-${action}`), text('status.discard')],
      })
      if (answer === 1) await takeStep(action)
    })

  const chooseStatus = () =>
    guarded(async () => {
      if (!task.value || !rights.value) return
      const steps = statusSteps(task.value, rights.value)
      const choice = await showActionSheet({
        title: text('status.change-status-title'),
        buttons: steps.map(({ leadsTo }) => text(`status.${leadsTo}`)),
        cancel: 'Descartar',
      })
      if (choice) await takeStep(steps[choice - 1].action)
    })

  const addComment = (comment: RequestComment) =>
    save({
      addsToList: true,
      changes: (record) => void (record.comments = withComment(record.comments, comment)),
    })

  async function removeDocument(document: RequestDocument): Promise<void> {
    if (task.value && (await deleteRequestFile(task.value, document))) await load()
  }

  async function leave(): Promise<void> {
    await goBack()
    // What is still being saved belongs into the list.
    await held.settled()
    eventBus.emit('reload-tasks', processId ? 'process' : 'inbox')
  }

  return {
    task,
    rights,
    /** The task on the screen is being stored or read anew. */
    isWaiting: computed(() => isLoading.value || held.isSaving.value),
    hasFailed,
    isBusy,
    load,
    leave,
    completeTask,
    chooseStatus,
    setField,
    addComment,
    removeDocument,
    sendPicture: (path: string, counter: number) =>
      held.change((record) => uploadPicture(record, path, { counter, newer: true })),
    roles: computed(() => assignableRoles(appStore.state.company.functional_roles, task.value ?? {})),
    assignees: computed(() =>
      printFunctionalRoles(task.value?.functional_roles, appStore.state.company.functional_roles, i18n.t),
    ),
  }
}
export type TaskDetailControl = ReturnType<typeof TaskDetailCtrl>

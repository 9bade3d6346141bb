import { openModal, type OpenModal } from './modals'

/** One modal at a time: a second tap while it slides in must not open another over it. */
export function SingleModal() {
  let opened: Promise<OpenModal> | undefined
  const forget = () => (opened = undefined)

  return {
    open(...modal: Parameters<typeof openModal>): Promise<OpenModal> {
      if (opened) return opened
      opened = openModal(...modal)
      void opened.then(({ closed }) => closed).then(forget, forget)
      return opened
    },
    async close(): Promise<void> {
      await (await opened)?.close()
    },
  }
}

const colors: Record<string, string | undefined> = {
  in_progress: '#ffbd4a',
  pending: '#ffbd4a',
  done: '#8ae16b',
  canceled: '#f05050',
}

/** Of a task, or of a request that it has sent; grey for whatever waits or is unknown. */
export const statusColor = (status: string): string => colors[status] ?? '#b1b9ce'

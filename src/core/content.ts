const inOrder = (_: string, value: unknown) =>
  typeof value === 'object' && value !== null && !Array.isArray(value)
    ? Object.fromEntries(Object.entries(value).sort(([one], [other]) => (one < other ? -1 : 1)))
    : value

/** One text for the same content: the records of an answer lose the order of their fields on the way through an iPhone. */
export const contentText = (value: unknown): string => JSON.stringify(value, inOrder)

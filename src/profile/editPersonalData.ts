/** Opens the form behind the pencil of the profile; without one there is no pencil. */
export const editPersonalData: (() => void) | undefined = undefined

const files = import.meta.glob<string>('./illustrations/*.svg', {
  query: '?raw',
  import: 'default',
  eager: true,
})

/** The drawings of empty lists, by the class with which a view asks for one; drawn in the company's colour. */
export const illustrations: Record<string, string> = Object.fromEntries(
  Object.entries(files).map(([file, drawing]) => [file.replace(/^.*\/|\.svg$/g, ''), drawing]),
)

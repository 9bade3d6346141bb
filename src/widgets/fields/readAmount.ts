/**
 * The number that a typed text starts with, its decimals after a point or a comma. Where both occur, the later one
 * is the decimal sign and the other groups the thousands. Not a number without digits.
 */
export function readAmount(text: string): number {
  const point = text.lastIndexOf('.')
  const comma = text.lastIndexOf(',')
  const hasBoth = point >= 0 && comma >= 0
  const plain = hasBoth ? text.replaceAll(point > comma ? ',' : '.', '') : text
  return parseFloat(plain.replace(',', '.'))
}

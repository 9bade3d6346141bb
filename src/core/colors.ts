export const defaultColor = '#F57C00'
export const lightText = '#ffffff'
export const darkText = '#1C242B'

interface Rgb {
  r: number
  g: number
  b: number
}

const toHex = (channels: number[]) =>
  '#' + channels.map((channel) => Math.round(channel).toString(16).padStart(2, '0')).join('')

/** Lighter by a positive fraction, darker by a negative one. */
export function ColorLuminance(color: string, fraction?: number): string {
  const digits = color.replace(/[^0-9a-f]/gi, '')
  const hex = digits.length < 6 ? digits.slice(0, 3).replace(/./g, '$&$&') : digits
  const channels = [0, 2, 4].map((at) => parseInt(hex.slice(at, at + 2), 16))
  return toHex(channels.map((channel) => Math.min(255, Math.max(0, channel * (1 + (fraction || 0))))))
}

export function hexToRgb(color: string): Rgb | null {
  const match = /^#?([0-9a-f]{2})([0-9a-f]{2})([0-9a-f]{2})$/i.exec(color)
  if (!match) return null
  const [r, g, b] = match.slice(1).map((digits) => parseInt(digits, 16))
  return { r, g, b }
}

/** Whichever of the two reads better on the colour. */
export function contrastColor(color: string, light: string, dark: string): string {
  const digits = color.startsWith('#') ? color.slice(1, 7) : color
  const [red, green, blue] = [0, 2, 4].map((at) => {
    const channel = parseInt(digits.slice(at, at + 2), 16) / 255
    return channel <= 0.03928 ? channel / 12.92 : ((channel + 0.055) / 1.055) ** 2.4
  })
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue > 0.5 ? dark : light
}

export const contrastTextColor = (color: string) => contrastColor(color, lightText, darkText)

/** Takes a share of the lightness away and keeps hue and saturation; no colour gives black. */
export function darkenColor(color?: string, amount = 0.2): string {
  const { r, g, b } = hexToRgb(color ?? '') ?? { r: 0, g: 0, b: 0 }
  const lightness = (Math.max(r, g, b) + Math.min(r, g, b)) / 510
  const darker = Math.max(0, lightness * (1 - amount))
  // How far the channels can lie apart at a lightness; saturation is the share of it that they use.
  const room = (at: number) => 1 - Math.abs(2 * at - 1)
  const spread = room(lightness) ? room(darker) / room(lightness) : 0
  return toHex([r, g, b].map((channel) => 255 * darker + (channel - 255 * lightness) * spread))
}

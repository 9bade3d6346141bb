/*
 * Draws three kinds of sample picture by describing them as functions from a point to a colour,
 * which `drawPng` then samples. Points run from 0 to 1, so a shape keeps its proportions at any
 * size. In each function the first test that matches wins, so what lies in front has to be tested
 * before what lies behind.
 */
import { pick } from '../ids.ts'
import { drawPng, fromHex, type Colour } from './png.ts'

const backgrounds = ['#cfe3ee', '#f3dcc6', '#d9ead3', '#e6d5ea', '#f6e3a8', '#d3d9e8'].map(fromHex)
const skins = ['#f1c9a5', '#e0ac7e', '#c98e62', '#8d5b3c', '#f6d7bd'].map(fromHex)
const hairs = ['#2b2118', '#5a3a22', '#8c5a2b', '#b9b3ab', '#c79a4b', '#151515'].map(fromHex)
const shirts = ['#33576e', '#7a3b47', '#3f6b4f', '#5b4a7d', '#b0643a', '#44525c'].map(fromHex)

/** A small portrait that is always the same for the same person. */
export function portrait(name: string, hasLongHair: boolean, size: number): Buffer {
  // The index in the key lets the four colours vary independently of each other for one name.
  const [background, skin, hair, shirt] = [backgrounds, skins, hairs, shirts].map(
    (colours, index) => colours[pick(`${name}:${index}`, colours.length)],
  )
  return drawPng(size, size, (x, y) => {
    const isFace = inEllipse(x, y, 0.5, 0.44, 0.17, 0.21)
    const isFringe = inEllipse(x, y, 0.5, 0.29, 0.2, 0.11)
    if (isFace && !isFringe) return skin
    if (isFringe || inEllipse(x, y, 0.5, 0.38, 0.2, 0.2)) return hair
    // The neck comes after face and hair but before the shirt, so it covers the collar.
    if (Math.abs(x - 0.5) < 0.07 && y > 0.5 && y < 0.74) return skin
    if (inEllipse(x, y, 0.5, 1.02, 0.36, 0.32)) return shirt
    // Tested after the shirt, long hair falls behind the shoulders.
    if (hasLongHair && inEllipse(x, y, 0.5, 0.54, 0.23, 0.25)) return hair
    return background
  })
}

/** A company's mark: two hills under a sun, on white. */
export function logo(colour: string, size: number): Buffer {
  const main = fromHex(colour)
  // Each channel moves 55% of the way to white: 100 becomes 100 + 155 * 0.55, rounded to 185.
  const light = main.map((value) => Math.round(value + (255 - value) * 0.55)) as unknown as Colour
  const white: Colour = [255, 255, 255]
  return drawPng(size * 2, size, (x, y) => {
    // The picture is twice as wide as high, so x is stretched to 0..2; otherwise the sun would be
    // an oval.
    const across = x * 2
    if (inEllipse(across, y, 1.32, 0.3, 0.13, 0.13)) return fromHex('#f2b705')
    if (inEllipse(across, y, 0.75, 1, 0.5, 0.62) && y < 0.88) return main
    if (inEllipse(across, y, 1.25, 1, 0.5, 0.42) && y < 0.88) return light
    return white
  })
}

/** A till receipt: paper with lines of print and a total. */
export function receipt(name: string, width: number): Buffer {
  const paper: Colour = [252, 251, 246]
  const ink: Colour = [70, 70, 74]
  return drawPng(width, Math.round(width * 1.5), (x, y) => {
    if (x < 0.06 || x > 0.94 || y < 0.03 || y > 0.97) return [178, 170, 158]
    const line = Math.floor(y * 28)
    const isPrinted = (y * 28) % 1 > 0.55 && line > 2 && line < 25 && line !== 6 && line !== 21
    const end = 0.3 + pick(`${name}:${line}`, 30) / 100
    return isPrinted && ((x > 0.14 && x < end) || (x > 0.74 && x < 0.86)) ? ink : paper
  })
}

function inEllipse(x: number, y: number, cx: number, cy: number, rx: number, ry: number): boolean {
  // The centre may lie outside the picture, as with the shirt at y 1.02, of which just the top
  // shows.
  return ((x - cx) / rx) ** 2 + ((y - cy) / ry) ** 2 <= 1
}

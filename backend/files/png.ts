/*
 * Encodes a picture as PNG without an image library. `drawPng` asks the caller's function for
 * colours, averages them per pixel into raw rows, compresses these and wraps them in checksummed
 * chunks behind the PNG signature.
 */
import { crc32, deflateSync } from 'node:zlib'

export type Colour = readonly [red: number, green: number, blue: number]

/** A PNG of the given size; `colourAt` is asked for points from 0 to 1 in both directions. */
export function drawPng(width: number, height: number, colourAt: (x: number, y: number) => Colour): Buffer {
  // Each row starts with one filter byte. It stays 0 from the allocation, meaning unfiltered, so
  // pixels begin at offset 1.
  const rowLength = 1 + width * 3
  const pixels = Buffer.alloc(rowLength * height)
  for (let row = 0; row < height; row++) {
    for (let column = 0; column < width; column++) {
      pixels.set(smooth(column, row, width, height, colourAt), row * rowLength + 1 + column * 3)
    }
  }
  const header = Buffer.alloc(13)
  header.writeUInt32BE(width, 0)
  header.writeUInt32BE(height, 4)
  // Eight bits per channel and RGB without alpha, which has to match the three bytes per pixel
  // above.
  header.set([8, 2, 0, 0, 0], 8)
  return Buffer.concat([
    Buffer.from([0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a]),
    chunk('IHDR', header),
    chunk('IDAT', deflateSync(pixels)),
    chunk('IEND', Buffer.alloc(0)),
  ])
}

export function fromHex(colour: string): Colour {
  // Expects # and six digits: `#f2b705` gives 242, 183, 5.
  const value = Number.parseInt(colour.slice(1), 16)
  return [value >> 16, (value >> 8) & 255, value & 255]
}

/** The mean of four points of a pixel, so that round shapes get soft edges. */
function smooth(
  column: number,
  row: number,
  width: number,
  height: number,
  colourAt: (x: number, y: number) => Colour,
): number[] {
  const sum = [0, 0, 0]
  for (const dx of [0.25, 0.75]) {
    for (const dy of [0.25, 0.75]) {
      colourAt((column + dx) / width, (row + dy) / height).forEach(
        (value, channel) => (sum[channel] += value),
      )
    }
  }
  return sum.map((value) => Math.round(value / 4))
}

function chunk(type: string, data: Buffer): Buffer {
  const body = Buffer.concat([Buffer.from(type, 'latin1'), data])
  // The length counts the data alone, while the checksum also covers the type.
  const length = Buffer.alloc(4)
  length.writeUInt32BE(data.length)
  const checksum = Buffer.alloc(4)
  checksum.writeUInt32BE(crc32(body))
  return Buffer.concat([length, body, checksum])
}

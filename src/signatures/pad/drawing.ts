interface Point {
  x: number
  y: number
  width: number
}

/** In pixels: a quick hand draws thin lines. */
const thinnest = 1.4
const thickest = 3.6
/** Pixels in a millisecond, at which a line is as thin as it gets. */
const quick = 2.5

function widthOf(distance: number, duration: number, former: number): number {
  const speed = Math.min(distance / Math.max(duration, 1), quick)
  const aimed = thickest - ((thickest - thinnest) * speed) / quick
  // Ink follows the hand: a jump in the width would show as a knot.
  return former + (aimed - former) * 0.3
}

/** Draws what a finger does on the canvas. Each movement adds its own piece of line, however much there is already. */
export function drawingOn(canvas: HTMLCanvasElement, onStrokeEnd: () => void) {
  const pen = canvas.getContext('2d')!
  let strokes: Point[][] = []
  let stroke: Point[] | undefined
  let place = { left: 0, top: 0 }
  let drawnAt = 0
  const size = { width: 0, height: 0 }

  function draw(from: Point, to: Point): void {
    pen.lineWidth = to.width
    pen.beginPath()
    pen.moveTo(from.x, from.y)
    pen.lineTo(to.x, to.y)
    pen.stroke()
  }

  function fit(): void {
    const { clientWidth: width, clientHeight: height } = canvas
    if (!width || !height || (width === size.width && height === size.height)) return
    // What was drawn before the phone was turned stays whole.
    const scale = size.width ? Math.min(width / size.width, height / size.height, 1) : 1
    Object.assign(size, { width, height })
    const sharpness = window.devicePixelRatio
    canvas.width = width * sharpness
    canvas.height = height * sharpness
    Object.assign(pen, { lineCap: 'round', lineJoin: 'round', strokeStyle: '#111c2e' })
    pen.scale(sharpness, sharpness)
    for (const points of strokes) {
      for (const point of points) Object.assign(point, { x: point.x * scale, y: point.y * scale })
      points.forEach((point, index) => draw(points[Math.max(index - 1, 0)], point))
    }
  }

  function begin(event: PointerEvent): void {
    if (!event.isPrimary || event.button) return
    canvas.setPointerCapture(event.pointerId)
    place = canvas.getBoundingClientRect()
    const point = { x: event.clientX - place.left, y: event.clientY - place.top, width: thickest * 0.8 }
    drawnAt = event.timeStamp
    stroke = [point]
    strokes.push(stroke)
    // The dot on an "i".
    draw(point, point)
  }

  function follow(event: PointerEvent): void {
    if (!stroke || !event.isPrimary) return
    // The phone has felt more of the way than it has told of.
    const felt = event.getCoalescedEvents?.() ?? []
    for (const { clientX, clientY, timeStamp } of felt.length ? felt : [event]) {
      const from = stroke[stroke.length - 1]
      const x = clientX - place.left
      const y = clientY - place.top
      const distance = Math.hypot(x - from.x, y - from.y)
      if (distance < 0.5) continue
      const to = { x, y, width: widthOf(distance, timeStamp - drawnAt, from.width) }
      drawnAt = timeStamp
      stroke.push(to)
      draw(from, to)
    }
  }

  function end(event: PointerEvent): void {
    if (!stroke || !event.isPrimary) return
    stroke = undefined
    onStrokeEnd()
  }

  canvas.addEventListener('pointerdown', begin)
  canvas.addEventListener('pointermove', follow)
  canvas.addEventListener('pointerup', end)
  canvas.addEventListener('pointercancel', end)
  const observer = new ResizeObserver(fit)
  observer.observe(canvas)
  fit()

  return {
    clear(): void {
      strokes = []
      stroke = undefined
      pen.clearRect(0, 0, size.width, size.height)
    },
    isBlank: () => strokes.length === 0,
    /** As an image in text form. Its ground is transparent, for it is laid over a document. */
    toText: () => canvas.toDataURL('image/png'),
    stop: () => observer.disconnect(),
  }
}
export type Drawing = ReturnType<typeof drawingOn>

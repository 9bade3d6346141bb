import { clockingsOfReply } from './teamReply'

/** To take over the clockings of a whole company in one piece would hold the screen up after all. */
const peopleAtOnce = 100

/** Reads the account of a whole company, many megabytes long, beside the screen; says at the end whether it was one. */
self.onmessage = async ({ data }: MessageEvent<Blob>) => {
  try {
    const members = clockingsOfReply(JSON.parse(await data.text()))
    for (let start = 0; start < members.length; start += peopleAtOnce) {
      self.postMessage(members.slice(start, start + peopleAtOnce))
    }
    self.postMessage(true)
  } catch {
    self.postMessage(false)
  }
}

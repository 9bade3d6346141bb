import { clockingsOfReply } from './teamReply'

/** Reads the account of a whole company, which is many megabytes long, beside the screen; nothing when it is none. */
self.onmessage = async ({ data }: MessageEvent<Blob>) => {
  try {
    self.postMessage(clockingsOfReply(JSON.parse(await data.text())))
  } catch {
    self.postMessage(undefined)
  }
}

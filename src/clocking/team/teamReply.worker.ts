import { clockingsOfReply } from './teamReply'

/** Reads the account of a whole company, which is many megabytes long, beside the screen. */
self.onmessage = ({ data }: MessageEvent<ArrayBuffer>) => {
  self.postMessage(clockingsOfReply(JSON.parse(new TextDecoder().decode(data))))
}

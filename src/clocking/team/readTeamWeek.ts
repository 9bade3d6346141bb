import { LambdaQuadrantService } from '@/core/LambdaQuadrantService'
import { engineWeekFilter } from '../engineWeek'
import type { Week } from '../WeekPosition'
import type { TeamMember } from './teamDays'
import ReplyReader from './teamReply.worker?worker'

function readAside(reply: ArrayBuffer): Promise<TeamMember[]> {
  const reader = new ReplyReader()
  return new Promise<TeamMember[]>((resolve, reject) => {
    reader.onmessage = ({ data }: MessageEvent<TeamMember[]>) => resolve(data)
    reader.onerror = ({ message }) => reject(new Error(message || 'The time account could not be read'))
    reader.postMessage(reply, [reply])
  }).finally(() => reader.terminate())
}

/** The people's clockings of a week, from the backend. */
export const readTeamWeek = async (week: Week, people: readonly string[]): Promise<TeamMember[]> =>
  readAside(await LambdaQuadrantService.getBytes(engineWeekFilter(week, people)))

import { LambdaQuadrantService } from '@/core/LambdaQuadrantService'
import { engineWeekFilter } from '../engineWeek'
import type { Week } from '@/core/weeks'
import type { TeamMember } from './teamDays'
import ReplyReader from './teamReply.worker?worker'

async function readAside(reply: Blob): Promise<TeamMember[]> {
  const reader = new ReplyReader()
  const members: TeamMember[] = []
  try {
    const isAccount = await new Promise<boolean>((resolve, reject) => {
      reader.onmessage = ({ data }: MessageEvent<TeamMember[] | boolean>) => {
        if (typeof data === 'boolean') resolve(data)
        else members.push(...data)
      }
      reader.onerror = reject
      reader.postMessage(reply)
    })
    if (!isAccount) throw new Error('The backend sent no time account')
    return members
  } finally {
    reader.terminate()
  }
}

/** The people's clockings of a week, from the backend. */
export const readTeamWeek = async (week: Week, people: readonly string[]): Promise<TeamMember[]> =>
  readAside(await LambdaQuadrantService.getUnread(engineWeekFilter(week, people)))

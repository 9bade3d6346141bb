import { LambdaQuadrantService } from '@/core/LambdaQuadrantService'
import { engineWeekFilter, withDaysAround } from '../engineWeek'
import { isDuring } from '../toClockingWeekEvents'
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
export async function readTeamWeek(week: Week, people: readonly string[]): Promise<TeamMember[]> {
  const filter = engineWeekFilter(withDaysAround(week), people)
  const members = await readAside(await LambdaQuadrantService.getUnread(filter))
  const now = new Date()
  return members.map(({ _id, presences }) => ({
    _id,
    presences: presences?.filter((presence) => isDuring(week, presence, now)),
  }))
}

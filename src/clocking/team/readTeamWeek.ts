import { LambdaQuadrantService } from '@/core/LambdaQuadrantService'
import { engineWeekFilter, withDaysAround } from '../engineWeek'
import { isDuring } from '../toClockingWeekEvents'
import type { Week } from '@/core/weeks'
import type { TeamMember } from './teamDays'
import { clockingsOfReply } from './teamReply'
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

/** On a phone the whole account of a large company takes more memory than the app may have, and never arrives. */
const peopleAtOnce = 200

/** The people's clockings of a week, from the backend; of some of them when they cease to be wanted meanwhile. */
export async function readTeamWeek(
  week: Week,
  people: readonly string[],
  isWanted: () => boolean,
): Promise<TeamMember[]> {
  const members: TeamMember[] = []
  for (let start = 0; start < people.length && isWanted(); start += peopleAtOnce) {
    const filter = engineWeekFilter(withDaysAround(week), people.slice(start, start + peopleAtOnce))
    const reply = await LambdaQuadrantService.getUnread(filter)
    members.push(...(reply instanceof Blob ? await readAside(reply) : clockingsOfReply(reply)))
  }
  const now = new Date()
  return members.map(({ _id, presences }) => ({
    _id,
    presences: presences?.filter((presence) => isDuring(week, presence, now)),
  }))
}

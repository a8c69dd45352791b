import { int } from '../../src/models/Model'
import { RecommendRoomEntrance } from '../../src/models/party'
import { sayToAll } from '../messages/say'
import { userInfoOf } from '../people/people'
import { personBy } from '../people/peopleCommands'
import { later } from '../residents/later'
import { liveRoom } from '../rooms/liveRoom'
import { openRoomsFor } from '../rooms/roomLists'
import { answer, type CloudModule, refuse } from '../server/http'
import type { World } from '../World'

// Recommends a room on the home tab, by a card over the page.

declare module '../residents/later' {
  interface Deeds {
    callIntoRoom: { person: number; style: number }
  }
}

/** Tells the app not to ask again before its next start. */
const NOT_AGAIN = 4999
/** Newcomers below this level are left alone. */
const LEAST_LEVEL = 5

const STYLES = { top: 1, centre: 2 }

/** Shows somebody a card that invites them into an open room. False: their app is not open. */
function callIntoRoom(world: World, person: number, style: number): boolean {
  const open = openRoomsFor(world, person).filter(({ ownerId }) => ownerId !== person)
  const room = open[Math.floor(Math.random() * open.length)]
  if (!room) return false
  const faces = [...liveRoom(world, room.id).inside].flatMap((id) => world.people.get(id)?.avatar ?? [])
  const entrance = RecommendRoomEntrance.whole({
    roomId: room.id,
    popupStyle: style,
    owner: userInfoOf(world.people.get(room.ownerId)!),
    memberAvatars: faces.slice(0, 5),
    tips: room.title,
    countdown: 15,
    buttonName: undefined,
  })
  return sayToAll(world, 'room_recommend', entrance, person) > 0
}

export const roomRecommendations: CloudModule = {
  serve(api, world) {
    api.post('/v1/room/recommend/agent/sayhi', { agent_type: int }, (me, { agentType }) => {
      // Newcomers look around by themselves first, and a card in the middle of the page is for special days.
      if (agentType !== STYLES.top || me.level < LEAST_LEVEL) return refuse('', NOT_AGAIN)
      later(world, 1500, 'callIntoRoom', { person: me.id, style: agentType })
      return answer()
    })
  },

  deeds: {
    callIntoRoom: (world, { person, style }) => void callIntoRoom(world, person, style),
  },

  commands: {
    recommend: {
      usage: 'recommend NUMBER top|centre   calls somebody into a room',
      run({ world }, [number, style = 'top']) {
        if (!Object.hasOwn(STYLES, style)) throw new Error(`${style} is no place`)
        const { id, nickname } = personBy(world, number)
        const isHeard = callIntoRoom(world, id, STYLES[style as keyof typeof STYLES])
        return `${nickname} ${isHeard ? 'is called' : 'does not hear it'}`
      },
    },
  },
}

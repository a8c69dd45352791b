import { SoundCardModel } from '../src/models/user'
import { answer, refuse, type Subject, signedIn } from './http'
import { residentIds } from './seededPeople'
import { voiceSeconds } from './voices'
import { newId, type World } from './World'

interface SoundCard {
  id: number
  url: string
  seconds: number
  likedBy: number[]
}

declare module './World' {
  interface World {
    /** By the person who speaks. */
    soundCards: Record<number, SoundCard>
  }
}

const APPROVED = 2

/** A person's voice card; an empty one when they have none. */
export function soundCardFor(world: World, meId: number, personId: number): SoundCardModel {
  const card = world.soundCards[personId]
  if (!card) return new SoundCardModel()
  return SoundCardModel.of({
    id: card.id,
    url: card.url,
    duration: card.seconds,
    isLiked: card.likedBy.includes(meId),
    reviewState: APPROVED,
  })
}

/** How people sound. */
export const soundCards: Subject = {
  seed(world) {
    world.soundCards = {}
    for (const personId of residentIds.filter((id) => id % 4 !== 0)) {
      const url = `cloud:/voices/${personId}.wav`
      world.soundCards[personId] = { id: newId(world), url, seconds: voiceSeconds(String(personId)), likedBy: [] }
    }
  },

  serve(api, world) {
    const login = signedIn(world)

    api.get('/v1/sound_card/info', login, (c) =>
      answer(soundCardFor(world, c.get('me').id, Number(c.req.query('user_id')))),
    )

    api.post('/v1/sound_card/like', login, (c) => {
      const { sound_card_id, is_like } = c.get('body')
      const card = Object.values(world.soundCards).find((one) => one.id === sound_card_id)
      if (!card) return refuse('声音名片已被删除')
      const others = card.likedBy.filter((id) => id !== c.get('me').id)
      card.likedBy = is_like ? [...others, c.get('me').id] : others
      return answer()
    })
  },
}

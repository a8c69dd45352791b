/*
 * Keeps one voice card for each person who has one, and lets others hear and like it. Cards lie
 * under the speaker, but a like names only the card, so speakers leads from the card's id back to
 * the person. Both tables must be filled together, as seed does, or a card can be heard but not
 * liked.
 */
import { flag, int } from '../src/models/Model'
import { SoundCardModel } from '../src/models/user'
import { answer, refuse, type Subject } from './http'
import { residentIds } from './seededPeople'
import type { Table } from './store/Table'
import { voiceSeconds } from './voices'
import { newId, type World } from './World'

interface SoundCard {
  id: number
  url: string
  seconds: number
  likedBy: readonly number[]
}

declare module './World' {
  interface World {
    /** By the person who speaks. */
    soundCards: Table<SoundCard>
    /** Who speaks on which card. */
    speakers: Table<number>
  }
}

/**
 * The state isn't stored with a card: each one goes out as approved.
 */
const APPROVED = 2

/** A person's voice card; an empty one when they have none. */
export function soundCardFor(world: World, meId: number, personId: number): SoundCardModel {
  const card = world.soundCards.get(personId)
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
  tables: ['soundCards', 'speakers'],

  seed(world) {
    // Residents whose id is divisible by 4 get no card, so the empty answer occurs in a new world
    // too.
    for (const personId of residentIds.filter((id) => id % 4 !== 0)) {
      const url = `cloud:/voices/${personId}.wav`
      const id = newId(world)
      world.soundCards.put(personId, { id, url, seconds: voiceSeconds(String(personId)), likedBy: [] })
      world.speakers.put(id, personId)
    }
  },

  serve(api, world) {
    api.get('/v1/sound_card/info', { user_id: int }, (me, { userId }) => answer(soundCardFor(world, me.id, userId)))

    api.post('/v1/sound_card/like', { sound_card_id: int, is_like: flag }, (me, { soundCardId, isLike }) => {
      // An unknown card leads to person 0, for whom seed makes no card, and so to the refusal
      // below.
      const speaker = world.speakers.get(soundCardId) ?? 0
      const card = world.soundCards.get(speaker)
      if (!card) return refuse('声音名片已被删除')
      // Taking the person out first keeps a repeated like from counting twice.
      const others = card.likedBy.filter((id) => id !== me.id)
      world.soundCards.change(speaker, { likedBy: isLike ? [...others, me.id] : others })
      return answer()
    })
  },
}

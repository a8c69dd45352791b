/*
 * Keeps one voice card per person and serves reading, liking, submitting and deleting it. A card
 * is stored under its person, and `speakers` leads from the card's id back to that person, since a
 * like names the card; the two tables have to change together. A submitted recording replaces the
 * old card at once and stays in review until the `approveSoundCard` deed, planned with `later`,
 * lifts the mark.
 */
import { flag, int, text } from '../../src/models/Model'
import { ReviewState, SoundCardModel } from '../../src/models/user'
import { isOwnVoice, REVIEW_MS } from '../home/ownVoice'
import { later } from '../residents/later'
import { answer, type CloudModule, refuse } from '../server/http'
import type { Table } from '../store/Table'
import { dayOf } from '../time'
import { newId, type World } from '../World'
import { voiceSeconds } from './recordedVoices'
import { residentIds } from './seededPeople'

// Voice cards: a short recording on somebody's page, which others can like.

interface SoundCard {
  id: number
  url: string
  seconds: number
  likedBy: readonly number[]
  /** Until it is reviewed, nobody else hears it. */
  isInReview?: boolean
}

declare module '../World' {
  interface World {
    /** The card of each person. */
    soundCards: Table<SoundCard>
    /** Whose card it is, by the id of the card. */
    speakers: Table<number>
    /** How many recordings somebody has submitted on a day. */
    soundCardDays: Table<number, [person: number, day: number]>
  }
}

declare module '../residents/later' {
  interface Deeds {
    approveSoundCard: { speaker: number; card: number }
  }
}

const SUBMISSIONS_A_DAY = 3
const SHORTEST_S = 10

/** A person's voice card; an empty one when they have none. */
export function soundCardFor(world: World, meId: number, personId: number): SoundCardModel {
  const card = world.soundCards.get(personId)
  // To others an unreviewed card looks like none at all, while its owner sees it as waiting.
  if (!card || (card.isInReview && meId !== personId)) return new SoundCardModel()
  return SoundCardModel.whole({
    id: card.id,
    url: card.url,
    duration: card.seconds,
    isLiked: card.likedBy.includes(meId),
    reviewState: card.isInReview ? ReviewState.waiting : ReviewState.approved,
  })
}

export const soundCards: CloudModule = {
  tables: ['soundCards', 'speakers', 'soundCardDays'],

  seed(world) {
    for (const personId of residentIds.filter((id) => id % 4 !== 0)) {
      const url = `cloud:/voices/${personId}.wav`
      const id = newId(world)
      // The clip is named after the person's id and its length is drawn from the same name, so
      // `seconds` agrees with what `recordedVoices.ts` composes.
      world.soundCards.put(personId, { id, url, seconds: voiceSeconds(String(personId)), likedBy: [] })
      world.speakers.put(id, personId)
    }
  },

  serve(api, world) {
    api.get('/v1/sound_card/info', { user_id: int }, (me, { userId }) => answer(soundCardFor(world, me.id, userId)))

    api.post('/v1/sound_card/like', { sound_card_id: int, is_like: flag }, (me, { soundCardId, isLike }) => {
      const speaker = world.speakers.get(soundCardId) ?? 0
      const card = world.soundCards.get(speaker)
      if (!card) return refuse('声音名片已被删除')
      // Taking the asker out first keeps them in the list once, however often they like the card.
      const others = card.likedBy.filter((id) => id !== me.id)
      world.soundCards.change(speaker, { likedBy: isLike ? [...others, me.id] : others })
      return answer()
    })

    const removeCard = (speaker: number) => {
      // Read before the removal, because the card's id is the key in `speakers`.
      const card = world.soundCards.get(speaker)
      if (card) world.speakers.remove(card.id)
      return world.soundCards.remove(speaker)
    }

    api.post('/v1/sound_card/submit', { url: text, duration: int }, (me, { url, duration }) => {
      if (!isOwnVoice(world, me.id, url, duration, SHORTEST_S)) return refuse('这段声音无法使用')
      const day: [number, number] = [me.id, dayOf()]
      // Counted after the check of the recording, so an unusable one costs nothing. The third of a
      // day leaves 3 - 3 = 0 and the fourth is refused. Deleting a card gives no try back.
      const count = (world.soundCardDays.get(day) ?? 0) + 1
      if (count > SUBMISSIONS_A_DAY) return refuse('今天的提交次数用完啦，明天再来吧')
      world.soundCardDays.put(day, count)
      removeCard(me.id)
      const card = newId(world)
      world.soundCards.put(me.id, { id: card, url, seconds: duration, likedBy: [], isInReview: true })
      world.speakers.put(card, me.id)
      later(world, REVIEW_MS, 'approveSoundCard', { speaker: me.id, card })
      return answer({ remaining_submissions: SUBMISSIONS_A_DAY - count })
    })

    api.post('/v1/sound_card/delete', {}, (me) => (removeCard(me.id) ? answer() : refuse('声音名片已被删除')))
  },

  deeds: {
    approveSoundCard(world, { speaker, card }) {
      // If card 7 is replaced by card 8 during its review, the deed for 7 finds id 8 and does
      // nothing; 8 waits for its own deed. A deleted card is passed over the same way.
      if (world.soundCards.get(speaker)?.id === card) world.soundCards.change(speaker, { isInReview: false })
    },
  },
}

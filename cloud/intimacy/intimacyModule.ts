/*
 * Joins relations to the cloud: their tables, delayed deeds, first data, upgrade of stored
 * records, console commands and HTTP routes. The rules for asking, parting and seats lie in the
 * modules it calls, which may throw a refusal; the routes check the texts, call them and shape the
 * answers. Reading routes look a bond up by the joint id of the pair or through the index of a
 * person, and show it as a relation only while it is bound. Waiting letters are listed apart, as
 * invitations.
 */
import { RsInfoModel, RsNookModel, RsPersonalDetailModel } from '../../src/models/intimacy'
import { int, list, text } from '../../src/models/Model'
import { textDisplayLength } from '../../src/models/textDisplayLength'
import { userInfoFor } from '../people/followAndBlock'
import { userInfoOf } from '../people/people'
import { personBy } from '../people/peopleCommands'
import { livedInId, partnerId, residentIds } from '../people/seededPeople'
import { numberIn } from '../server/commands'
import { answer, type CloudModule, refuse } from '../server/http'
import { spoken } from '../spoken'
import { daysAgo } from '../time'
import { intimacyBetween, intimacyOf, setIntimacy } from './addIntimacy'
import { agree, ask, bondDeeds, checkMayAsk, decline } from './asking'
import {
  askedBy,
  type Bond,
  bondsOf,
  cpOf,
  freeSeatsOf,
  isCp,
  openBondsOf,
  partnerIn,
  putBond,
  unionIdOf,
} from './bonds'
import { intimacyLevelOf } from './intimacyLevels'
import { answerRelease, askToPart, partingDeeds } from './parting'
import { addMissingSeats, buySeat, seatQuote } from './relationSeats'
import { intimacyLevels, relationTypes } from './relationTypes'
import { addRing } from './rings'

// Relations: two people who are more to each other than friends, the letters that ask for it, and their nook.

// Type, the two, their intimacy, and since how many days.
const SEEDED: [number, [number, number], number, number][] = [
  [1, [partnerId, livedInId], 1314, 99],
  [2, [livedInId, residentIds[3]!], 333, 40],
  [3, [residentIds[6]!, livedInId], 128, 12],
]
/** A resident whom the lived-in account can ask for a relation, and who will agree. */
const CLOSE_FRIEND = residentIds[13]!
/** A resident who has asked the lived-in account, and waits for an answer. */
const ADMIRER = residentIds[10]!

/**
 * The limit for all three texts a person can write here: the question, the refusal and the wish to
 * part.
 */
const LONGEST_REASON = 200

const LETTER = spoken(
  '你唱的每一首歌，我都想第一个听到',
  'I want to be the first to hear every song you sing',
  'あなたの歌を、いつもいちばんに聴きたい',
)

/**
 * Both sets of deeds share one table of names, so a name used in one must not appear in the other.
 */
export const intimacy: CloudModule = {
  tables: ['bonds', 'bondsOf', 'boughtSeats'],
  deeds: { ...bondDeeds, ...partingDeeds },

  seed(world) {
    for (const [typeId, pair, intimacy, days] of SEEDED) {
      const unionId = unionIdOf(...pair)
      // The blessing starts at an eighth of the intimacy, rounded down: 1314 gives 164, 333 gives
      // 41 and 128 gives 16. The type's number also serves as the ring's.
      const record = { unionId, typeId, pair, since: daysAgo(days), blessing: intimacy >> 3, propId: typeId }
      // Written directly as bound, without a letter, so no ring is spent and no message is sent.
      putBond(world, { ...record, state: 'bound', letter: null })
      setIntimacy(world, ...pair, intimacy)
    }
    setIntimacy(world, livedInId, CLOSE_FRIEND, 66)
    // Has to come before the question below, which is checked against the intimacy of the two.
    setIntimacy(world, ADMIRER, livedInId, 88)
    // The ring that ask takes away again in the next line.
    addRing(world, ADMIRER, 4)
    // An ordinary question, so it runs out after a day like others and the ring then returns to
    // the resident.
    ask(world, [ADMIRER, livedInId], 4, 4, LETTER)
  },

  // Older versions had no letters, and named a relation after who asked.
  complete(world) {
    // Records that already have a state are passed over, so running this again converts nothing
    // twice.
    for (const [key, old] of world.bonds.entries({ fits: (bond) => !('state' in bond) })) {
      const { isAccepted, ...bond } = old as Bond & { isAccepted: boolean }
      // The new record gets another key, so the old one and its index rows must go. Otherwise the
      // index would still list it.
      world.bonds.remove(key)
      for (const id of bond.pair) world.bondsOf.remove([id, key])
      // The smaller id comes first, whoever asked: the pair 9 and 4 gives 4-9. The pair itself
      // keeps its order.
      const unionId = unionIdOf(...bond.pair)
      // An unanswered record can't become asked, since there is no letter to accept and code for
      // open bonds relies on one. As apart, it lets the two ask again.
      putBond(world, { ...bond, unionId, state: isAccepted ? 'bound' : 'apart', letter: null })
    }
    // After the loop, because seats are counted from the states it has just written.
    addMissingSeats(world)
  },

  commands: {
    intimacy: {
      usage: 'intimacy ONE OTHER POINTS  how close two people are from now on',
      run({ world }, [one, other, points]) {
        setIntimacy(world, personBy(world, one).id, personBy(world, other).id, numberIn(points))
        return 'done'
      },
    },
    'run-out': {
      usage: 'run-out NUMBER            letters that the person waits for, or should answer, run out',
      run({ world }, [number]) {
        const { id } = personBy(world, number)
        // Both lists are made before anything is closed, so the number reported at the end still
        // counts what was open.
        const asking = openBondsOf(world, id)
        const parting = bondsOf(world, id).filter(({ release }) => release)
        // Runs the same deed as the timer, so the ring goes back and the chat is told as if the
        // day had passed. The timer's own deed later finds the letter closed.
        for (const { unionId, letter } of asking) bondDeeds.endLetter(world, { unionId, letterId: letter!.id })
        for (const { unionId, release } of parting) partingDeeds.endRelease(world, { unionId, letterId: release!.id })
        return `${asking.length + parting.length} ran out`
      },
    },
  },

  serve(api, world) {
    api.get('/intimacy/v1/relation/types', {}, () => answer({ relation_types: relationTypes }))
    api.get('/intimacy/v1/level/settings', {}, () => answer(intimacyLevels))

    api.post('/v1/relation/list', { user_ids: list(int) }, (me, { userIds }) => {
      // Only bonds between the caller and the people named. Others who were named are simply
      // missing from the answer.
      const named = bondsOf(world, me.id).filter((bond) => userIds.includes(partnerIn(bond, me.id)))
      // Type ids count from 1 in the order of relationTypes, so type 1 is at index 0. A new type
      // has to keep to that.
      const labelOf = (bond: Bond) => ({ label: [relationTypes[bond.typeId - 1]!.name] })
      return answer(Object.fromEntries(named.map((bond) => [partnerIn(bond, me.id), labelOf(bond)])))
    })

    api.get('/intimacy/v1/level/detail', { target_uid: int, target_uid2: int }, (me, asked) => {
      // With one id, the caller is the other side. With two, the answer is about those two and the
      // caller plays no part.
      const [one, other] = asked.targetUid2 ? [asked.targetUid, asked.targetUid2] : [me.id, asked.targetUid]
      if (!world.people.has(one) || !world.people.has(other)) return refuse('用户不存在')
      const bond = world.bonds.get(unionIdOf(one, other))
      // A record stays after a parting and exists while a letter waits, so its mere presence does
      // not make a relation.
      const known = bond?.state === 'bound' ? { relationUnionId: bond.unionId, relationTypeId: bond.typeId } : {}
      return answer(intimacyOf(world, one, other).with(known))
    })

    // Here id is the person whose relations are listed, while me is the one who looks and for whom
    // each partner's info is made.
    api.get('/intimacy/v1/relations', { target_uid: int }, (me, { targetUid: id }) => {
      const infoOf = (bond: Bond) => {
        // Read once, so the value and the level agree. 600 has passed the starts 20, 100, 260 and
        // 520, which makes level 4.
        const intimacyVal = intimacyBetween(world, ...bond.pair)
        return RsInfoModel.whole({
          user: userInfoFor(world, me, world.people.get(partnerIn(bond, id))!),
          relationUnionId: bond.unionId,
          relationTypeId: bond.typeId,
          startTime: bond.since,
          intimacyVal,
          blessingVal: bond.blessing,
          propCount: 1,
          propId: bond.propId,
          intimacyLevel: intimacyLevelOf(intimacyVal),
        })
      }
      const cp = cpOf(world, id)
      // The CP has its own field and is left out of relationList. The invitations are those this
      // person sent, which also hold seats unless they are for a CP.
      const detail = RsPersonalDetailModel.whole({
        cpInfo: cp ? infoOf(cp) : null,
        relationList: bondsOf(world, id)
          .filter((bond) => !isCp(bond))
          .map(infoOf),
        inviteList: askedBy(world, id).map(infoOf),
        seatAvailableCnt: freeSeatsOf(world, id),
      })
      return answer(detail)
    })

    api.get('/intimacy/v1/relation/home', { relation_union_id: text }, (_, { relationUnionId }) => {
      const bond = world.bonds.get(relationUnionId)
      // A missing bond and one that is not bound get the same refusal, so an old link to a nook
      // ends here.
      if (bond?.state !== 'bound') return refuse('这个小窝已经不在了')
      // If there is no start time for the intimacy, the nook shows the start of the relation
      // instead.
      const { startTime, intimacyLevel } = intimacyOf(world, ...bond.pair)
      // In the order of the pair: user1 asked and user2 was asked, whoever opens the nook.
      const [user1, user2] = bond.pair.map((id) => userInfoOf(world.people.get(id)!))
      const nook = RsNookModel.whole({
        user1,
        user2,
        relationTypeId: bond.typeId,
        relationUnionId: bond.unionId,
        relationName: relationTypes[bond.typeId - 1]!.name,
        intimacyStartTime: startTime || bond.since,
        relationStartTime: bond.since,
        intimacyLevel,
        propId: bond.propId,
        totalBlessingVal: bond.blessing,
      })
      return answer(nook)
    })

    api.post('/intimacy/v1/relation/apply_check', { target_uid: int, relation_type_id: int }, (me, asked) => {
      // Throws the refusal with its number if something stands against it. An empty answer means
      // the question may be asked now, but reserves nothing.
      checkMayAsk(world, [me.id, asked.targetUid], asked.relationTypeId)
      return answer()
    })

    api.post('/intimacy/v1/relation/seat/buy_check', { target_uid: int }, (me) => answer(seatQuote(world, me.id)))

    api.post('/intimacy/v1/relation/seat/buy', {}, (me) => answer({ diamond_balance: buySeat(world, me.id) }))

    const question = { target_uid: int, relation_type_id: int, prop_id: int, content: text }
    api.post('/intimacy/v1/relation/invite', question, (me, asked) => {
      // Trimmed first, so that blanks alone count as empty and the stored letter has none at its
      // ends.
      const content = asked.content.trim()
      if (!content) return refuse('请填写申请理由')
      // Exactly 200 is still allowed. The measure is the display length, not the number of
      // characters.
      if (textDisplayLength(content) > LONGEST_REASON) return refuse('输入内容超长')
      // Checks everything again, since things may have changed after apply_check.
      const recordId = ask(world, [me.id, asked.targetUid], asked.relationTypeId, asked.propId, content)
      return answer({ record_id: recordId })
    })

    api.post('/intimacy/v1/relation/accept', { record_id: int }, (me, { recordId }) => {
      // The letter is searched among those sent to the caller, so the id of somebody else's letter
      // is refused as closed.
      agree(world, me.id, recordId)
      return answer()
    })

    api.post('/intimacy/v1/relation/reject', { record_id: int, reason: text }, (me, { recordId, reason }) => {
      if (!reason) return refuse('请填写拒绝理由')
      if (textDisplayLength(reason) > LONGEST_REASON) return refuse('输入内容超长')
      decline(world, me.id, recordId, reason)
      return answer()
    })

    api.post('/intimacy/v1/relation/destroy', { relation_union_id: text, reason: text }, (me, asked) => {
      if (!asked.reason) return refuse('请填写解除理由')
      if (textDisplayLength(asked.reason) > LONGEST_REASON) return refuse('输入内容超长')
      // Gives the id of the letter that asks to part, which the other person then accepts or
      // rejects by the routes below.
      return answer({ record_id: askToPart(world, me.id, asked.relationUnionId, asked.reason) })
    })

    // Two routes with one handler, which differ only in the last argument of answerRelease.
    for (const [path, isAgreed] of [
      ['accept', true],
      ['reject', false],
    ] as const) {
      api.post(`/intimacy/v1/relation/destroy/${path}`, { record_id: int }, (me, { recordId }) => {
        answerRelease(world, me.id, recordId, isAgreed)
        return answer()
      })
    }
  },
}

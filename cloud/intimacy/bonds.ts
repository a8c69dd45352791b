import { DressItemModel } from '../../src/models/dress'
import {
  CP_TYPE_ID,
  LevelIntimacyConfModel,
  LevelIntimacyModel,
  LevelIntimacyResModel,
  RelationshipConfigModel,
  RsInfoModel,
  RsPersonalDetailModel,
} from '../../src/models/intimacy'
import { int, list } from '../../src/models/Model'
import { answer, refuse, type Subject } from '../http'
import { userInfoFor } from '../relations'
import { livedInId, partnerId, residentIds } from '../seededPeople'
import type { Table } from '../store/Table'
import { daysAgo } from '../time'
import type { World } from '../World'
import { intimacyBetween, intimacyOf, setIntimacy } from './addIntimacy'
import { LEVEL_STARTS, levelOf } from './levels'

interface Bond {
  unionId: string
  typeId: number
  /** Who asked, and who was asked. */
  pair: readonly [number, number]
  isAccepted: boolean
  since: number
  blessing: number
  propId: number
}

declare module '../World' {
  interface World {
    bonds: Table<Bond, string>
    /** The bonds of each person. */
    bondsOf: Table<string, [person: number, unionId: string]>
  }
}

const SEATS = 3

// Name, intimacy needed, colours.
const TYPES: [string, number, string, string][] = [
  ['CP', 520, '#FF87C5', '#FFD1E8'],
  ['闺蜜', 20, '#FFB35C', '#FFE3BF'],
  ['死党', 20, '#7FB2FF', '#D0E3FF'],
  ['知己', 20, '#8FE0B0', '#D6F7E3'],
]
const heart = (colour: string) => `cloud:/pictures/emblem/heart-${colour.slice(1).toLowerCase()}.svg`

const types = TYPES.map(([name, minIntimacyVal, color, color2], at) =>
  RelationshipConfigModel.of({
    id: at + 1,
    name,
    minIntimacyVal,
    isUnique: at + 1 === CP_TYPE_ID,
    propType: 1,
    icon: heart(color),
    color,
    color2,
  }),
)

// First and last level, colour.
const BANDS: [number, number, string][] = [
  [0, 3, '#FFB35C'],
  [4, 6, '#FF87C5'],
  [7, 10, '#B79CFF'],
]
const levels = LevelIntimacyResModel.of({
  levels: [0, ...LEVEL_STARTS].map((exp, level) => LevelIntimacyModel.of({ level, exp })),
  levelConfig: BANDS.map(([minLevel, maxLevel, color]) =>
    LevelIntimacyConfModel.of({
      minLevel,
      maxLevel,
      icon: heart(color),
      textColor: color,
      progressBarColor: color,
    }),
  ),
})

/** What two people give each other when they bind themselves; a relation names one by its id. */
export const relationProps = [
  ['钻戒', 'ring'],
  ['热气球', 'balloon'],
  ['小熊', 'bear'],
  ['玫瑰', 'rose'],
].map(([name, gift], at) => DressItemModel.of({ id: at + 1, name, icon: `cloud:/pictures/gift/${gift}.svg` }))

const allBondsOf = (world: World, id: number) =>
  world.bondsOf.values({ under: [id] }).map((unionId) => world.bonds.get(unionId)!)

export const bondsOf = (world: World, id: number) => allBondsOf(world, id).filter((bond) => bond.isAccepted)

function bind(world: World, bond: Bond) {
  world.bonds.put(bond.unionId, bond)
  for (const id of bond.pair) world.bondsOf.put([id, bond.unionId], bond.unionId)
}

// Type, the two, how close they are, since how many days.
const SEEDED: [number, [number, number], number, number][] = [
  [CP_TYPE_ID, [partnerId, livedInId], 1314, 99],
  [2, [livedInId, residentIds[3]!], 333, 40],
  [3, [residentIds[6]!, livedInId], 128, 12],
  [4, [livedInId, residentIds[10]!], 66, 0], // an invitation
]

/** Two people who are more to each other than friends. */
export const intimacy: Subject = {
  tables: ['bonds', 'bondsOf'],

  seed(world) {
    for (const [typeId, pair, intimacy, days] of SEEDED) {
      const [unionId, since, blessing] = [pair.join('-'), daysAgo(days), intimacy >> 3]
      bind(world, { unionId, typeId, pair, isAccepted: days > 0, since, blessing, propId: typeId })
      setIntimacy(world, ...pair, intimacy)
    }
  },

  serve(api, world) {
    api.get('/intimacy/v1/relation/types', {}, () => answer({ relation_types: types }))
    api.get('/intimacy/v1/level/settings', {}, () => answer(levels))

    api.post('/v1/relation/list', { user_ids: list(int) }, (me, { userIds }) => {
      const mine = bondsOf(world, me.id).map(({ pair, typeId }) => [pair.find((id) => id !== me.id), typeId] as const)
      const named = mine.filter(([id]) => userIds.includes(id!))
      return answer(Object.fromEntries(named.map(([id, typeId]) => [id, { label: [types[typeId - 1]!.name] }])))
    })

    api.get('/intimacy/v1/level/detail', { target_uid: int }, (me, { targetUid: id }) => {
      if (!world.people.has(id)) return refuse('用户不存在')
      const bond = bondsOf(world, me.id).find(({ pair }) => pair.includes(id))
      return answer(intimacyOf(world, me.id, id).with({ relationUnionId: bond?.unionId, relationTypeId: bond?.typeId }))
    })

    api.get('/intimacy/v1/relations', { target_uid: int }, (me, { targetUid: id }) => {
      const infoOf = (bond: Bond) =>
        RsInfoModel.of({
          user: userInfoFor(world, me, world.people.get(bond.pair.find((one) => one !== id)!)!),
          relationUnionId: bond.unionId,
          relationTypeId: bond.typeId,
          startTime: bond.since,
          intimacyVal: intimacyBetween(world, ...bond.pair),
          blessingVal: bond.blessing,
          propCount: 1,
          propId: bond.propId,
          intimacyLevel: levelOf(intimacyBetween(world, ...bond.pair)),
        })
      const bonds = bondsOf(world, id)
      const cp = bonds.find((bond) => bond.typeId === CP_TYPE_ID)
      const others = bonds.filter((bond) => bond !== cp)
      const detail = RsPersonalDetailModel.of({
        cpInfo: cp ? infoOf(cp) : null,
        relationList: others.map(infoOf),
        inviteList: allBondsOf(world, id)
          .filter((bond) => !bond.isAccepted && bond.pair[0] === id)
          .map(infoOf),
        seatAvailableCnt: Math.max(0, SEATS - others.length),
      })
      return answer(detail)
    })
  },
}

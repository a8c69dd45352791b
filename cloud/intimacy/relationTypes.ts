import { DressItemModel } from '../../src/models/dress'
import {
  CP_TYPE_ID,
  LevelIntimacyConfModel,
  LevelIntimacyModel,
  LevelIntimacyResModel,
  RelationshipConfigModel,
} from '../../src/models/intimacy'
import { listById } from '../listById'
import { type GiftPicture, giftIcon } from '../pictures/gifts'
import { type CloudText, trForAll } from '../texts'
import { LEVEL_STARTS } from './intimacyLevels'

// What relations, levels of intimacy and rings there are.

/** Which relations a ring is for. Shop and backpack have a tab for each. */
const RingKind = { cp: 100, other: 101 } as const

/** By id: name, intimacy needed, its colour, and a darker one for words. */
const TYPES: Record<number, [name: CloudText, minIntimacyVal: number, color: string, color2: string]> = {
  [CP_TYPE_ID]: ['CP', 520, '#FF87C5', '#A8326F'],
  2: ['姐妹', 20, '#FFB35C', '#96560F'],
  3: ['哥们', 20, '#7FB2FF', '#2F5FA8'],
  4: ['知己', 20, '#8FE0B0', '#23744A'],
}
const heart = (colour: string) => `cloud:/pictures/emblem/heart-${colour.slice(1).toLowerCase()}.webp`

export const relationTypes = listById(TYPES, (id, [name, minIntimacyVal, color, color2]) =>
  RelationshipConfigModel.of({
    id,
    name: trForAll(name),
    minIntimacyVal,
    isUnique: id === CP_TYPE_ID,
    propType: id === CP_TYPE_ID ? RingKind.cp : RingKind.other,
    icon: heart(color),
    color,
    color2,
    homeBg: `cloud:/pictures/nook/${color.slice(1).toLowerCase()}.svg`,
  }),
)

export const relationTypeById = (id: number) => relationTypes.find((type) => type.id === id)

// First and last level, colour.
const BANDS: [number, number, string][] = [
  [0, 3, '#FFB35C'],
  [4, 6, '#FF87C5'],
  [7, 10, '#B79CFF'],
]
export const intimacyLevels = LevelIntimacyResModel.whole({
  levels: [0, ...LEVEL_STARTS].map((exp, level) => LevelIntimacyModel.whole({ level, exp })),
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

/** By id: name, picture, what for. */
const RINGS: Record<number, [name: CloudText, picture: GiftPicture, kind: number]> = {
  1: ['钻戒', 'ring', RingKind.cp],
  2: ['热气球', 'balloon', RingKind.other],
  3: ['小熊', 'bear', RingKind.other],
  4: ['玫瑰', 'rose', RingKind.other],
  5: ['皇冠', 'crown', RingKind.cp],
}

/** Each letter that asks for a relation brings a ring. */
export const allRings = listById(RINGS, (id, [name, picture, kind]) => ({
  kind,
  look: DressItemModel.whole({ id, name: trForAll(name), icon: giftIcon(picture) }),
}))

/*
 * Builds two fixed answers while the module loads: a catalogue of things to wear, and a table of
 * levels with the look of each level band. Both are put together from the drawings and bands of
 * the picture modules. The routes hand out these same two objects on each request and compute
 * nothing.
 */
import { DressConfigModel, DressItemModel } from '../src/models/dress'
import { LevelConfigModel, LevelInfoModel, LevelsModel } from '../src/models/level'
import { answer, type Subject, signedIn } from './http'
import { relationProps } from './intimacy'
import { chatBubbles } from './pictures/bubbles'
import { frames } from './pictures/frames'
import { levelBands } from './pictures/levels'
import { medals } from './pictures/medals'

const picture = (kind: string, name: string | number) => `cloud:/pictures/${kind}/${name}.svg`

/**
 * An id is the drawing's place in key order, counted from 1, and the icon's address is built from
 * that id, not from the name. Putting a new drawing before others therefore shifts the ids and
 * icons of those after it.
 */
const itemsOf = (kind: string, drawings: Readonly<Record<string, string>>) =>
  Object.keys(drawings).map((name, at) => DressItemModel.of({ id: at + 1, name, icon: picture(kind, at + 1) }))

const catalogue = DressConfigModel.of({
  avatarFrames: itemsOf('frame', frames),
  chatBubbles,
  medals: itemsOf('medal', medals),
  intimateRelationProps: relationProps,
  anchorMedalIcon: picture('medal', 'anchor'),
})

const EXP_OF_LEVEL = 120
/**
 * Only the last band is looked at, so the bands have to stand in ascending order.
 */
const highest = levelBands.at(-1)!.max

const levels = LevelsModel.of({
  levels: Array.from({ length: highest + 1 }, (_, level) =>
    LevelInfoModel.of({ level, exp: level * EXP_OF_LEVEL, medalImg: level ? '' : picture('level', 0) }),
  ),
  levelConfig: levelBands.map((band) =>
    LevelConfigModel.of({
      minLevel: band.min,
      maxLevel: band.max,
      medalImg: picture('level', band.min),
      textColor: '#FFFFFF',
      borderColor: band.dark,
    }),
  ),
})

/** What people can wear, and how levels look. */
export const dressUp: Subject = {
  serve(api, world) {
    api.get('/v1/dressup/list', signedIn(world), () => answer(catalogue))
    // Asked before anybody has signed in.
    api.get('/v1/config/levels', () => answer(levels))
  },
}

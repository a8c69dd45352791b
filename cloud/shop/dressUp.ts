/*
 * Puts together, once at load, the catalogue of things to wear and the table of levels, and
 * answers requests with these finished objects. The shop takes its items from the same catalogue,
 * so a thing added to frames or medals is also offered for sale. A command lets an operator send
 * somebody the notice about a new dress.
 */
import { DressConfigModel, DressItemModel } from '../../src/models/dress'
import { ServiceAccount } from '../../src/models/im'
import { LevelConfigModel, LevelInfoModel, LevelsModel } from '../../src/models/level'
import { SystemNotice } from '../../src/models/systemNotice'
import { allRings } from '../intimacy/relationTypes'
import { listById } from '../listById'
import { sayFrom } from '../messages/say'
import { EXP_OF_LEVEL, HIGHEST_LEVEL } from '../people/addExperience'
import { personBy } from '../people/peopleCommands'
import { chatBubbles } from '../pictures/bubbles'
import { frames } from '../pictures/frames'
import { levelBands } from '../pictures/levels'
import { medals } from '../pictures/medals'
import { answer, type CloudModule } from '../server/http'
import { type CloudText, trForAll } from '../texts'

// All frames, bubbles, medals and rings, and the badges of levels.

const picture = (kind: string, name: string | number) => `cloud:/pictures/${kind}/${name}.webp`

/**
 * The key of a thing is both its id and the name of its picture: frame 3 has
 * cloud:/pictures/frame/3.webp.
 */
const itemsOf = (kind: string, things: Readonly<Record<number, { name: CloudText }>>) =>
  listById(things, (id, { name }) => DressItemModel.whole({ id, name: trForAll(name), icon: picture(kind, id) }))

export const dressUpCatalogue = DressConfigModel.whole({
  avatarFrames: itemsOf('frame', frames),
  chatBubbles,
  medals: itemsOf('medal', medals),
  intimateRelationProps: allRings.map(({ look }) => look),
  anchorMedalIcon: picture('medal', 'anchor'),
})

/**
 * Level 0 counts too, hence one entry more than HIGHEST_LEVEL. It alone brings its own picture;
 * the pictures of the others belong to their bands in levelConfig.
 */
const levels = LevelsModel.whole({
  levels: Array.from({ length: HIGHEST_LEVEL + 1 }, (_, level) =>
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

export const dressUp: CloudModule = {
  serve(api) {
    api.get('/v1/dressup/list', {}, () => answer(dressUpCatalogue))
    // Asked before anybody has signed in.
    api.open.get('/v1/config/levels', {}, () => answer(levels))
  },

  commands: {
    'new-dress': {
      usage: 'new-dress NUMBER          something arrived in the backpack',
      // Sends only the notice; wardrobes are left as they are.
      run({ world }, [number]) {
        const person = personBy(world, number)
        const notice = SystemNotice.of({ title: trForAll('你收到了新装扮'), extra: { business_type: 3 } })
        sayFrom(world, ServiceAccount.system, person.id, 'system_notice', notice)
        return `${person.nickname} was told`
      },
    },
  },
}

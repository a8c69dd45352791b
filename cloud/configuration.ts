/*
 * Answers what the app asks about its setup: the version, the entrances to show, interests and
 * suggested texts. The forced update is one fact in the world: the seed puts it to false, the
 * command changes it, and the version route reads it on each request, so a change needs no
 * restart. The public configuration lies outside the API and therefore puts the host into its
 * addresses itself.
 */
import type { Hono } from 'hono'
import { CosBusinessModel } from '../src/models/businessConfig'
import { writeJson } from '../src/models/json'
import { int } from '../src/models/Model'
import { EnvDataModel, MineConfigModel } from '../src/models/session'
import { UserTagModel } from '../src/models/user'
import { listById } from './listById'
import { untriedDrawSizes } from './luckyTree/trees'
import { suggestionsFor } from './people/suggestions'
import type { Emblem } from './pictures/emblems'
import { withHost } from './server/addresses'
import { isOn } from './server/commands'
import { answer, type CloudModule } from './server/http'
import { askedLanguage, type CloudText, trForAll, trIn } from './texts'

// What the server decides for every copy of the app.

declare module './World' {
  // Merged into the Facts of World, which gives facts.get and facts.put the name and its boolean
  // type.
  interface Facts {
    isUpdateForced: boolean
  }
}

/** Interests that people can choose, by id. */
const TAGS: Record<number, [name: CloudText, emblem: Emblem, colour: string]> = {
  1: ['唱歌', 'mic', 'ff9d5c'],
  2: ['聊天', 'bubble', 'ff7fb0'],
  3: ['摄影', 'camera', '6fb1ff'],
  4: ['治愈', 'leaf', '5fd3a2'],
  5: ['游戏', 'pad', 'b59bff'],
  6: ['户外', 'tent', 'ffd05c'],
  7: ['阅读', 'book', 'ff9d5c'],
  8: ['倾听', 'headphones', 'ff7fb0'],
  9: ['派对', 'party', '6fb1ff'],
  10: ['运动', 'ball', '5fd3a2'],
  11: ['宠物', 'paw', 'b59bff'],
  12: ['编程', 'code', 'ffd05c'],
}
/**
 * Built once, when the module loads, with the names in all languages. Tag 1 gets the picture
 * cloud:/pictures/emblem/mic-ff9d5c.webp.
 */
const tags = listById(TAGS, (id, [name, emblem, colour]) =>
  UserTagModel.whole({ id, name: trForAll(name), img: `cloud:/pictures/emblem/${emblem}-${colour}.webp` }),
)

export const configuration: CloudModule = {
  seed({ facts }) {
    facts.put('isUpdateForced', false)
  },

  serve(api, world) {
    // Handlers under api.open are given no person. The entrances below are asked for with plain
    // api.get, because two of their values depend on me.id.
    api.open.get('/v1/common/version', {}, () => {
      const forcedUpdate = world.facts.get('isUpdateForced') ? 1 : 0
      return answer(
        EnvDataModel.whole({ forcedUpdate, isSwitch: true, showSoundBalloon: true, inChinaMainland: undefined }),
      )
    })

    // The draw sizes and the host centre are worked out anew for each request; the host centre
    // shows only to a person who has a room of their own.
    api.get('/v1/common/entrance/conf', {}, (me) =>
      answer(
        MineConfigModel.whole({
          showTakeLook: 1,
          showPartyTabbar: true,
          emojiKitchen: 'cloud:/assets/images/home/kitchen_entrance.svg',
          showLuckTree: 1,
          firstDrawBuff: untriedDrawSizes(world, me.id),
          showHostCenter: world.ownRooms.has(me.id),
          communityRuleUrl: 'cloud:/pages/rules.html',
          showFamily: undefined,
          familyUrl: undefined,
          hostCenterUrl: undefined,
        }),
      ),
    )

    api.open.get('/v1/config/user_tags', {}, () => answer(tags))

    api.open.get('/v1/common/random/text', { scene: int, gender: int, sub_type: int }, (asked) => {
      const texts = suggestionsFor(asked.scene, asked.gender, asked.subType)
      // Math.random stays below 1, so the index ends at length - 1: with five texts, 0.99 gives 4.
      // The list must hold at least one text, as the `!` takes for granted.
      return answer(trIn(askedLanguage(), texts[Math.floor(Math.random() * texts.length)]!))
    })
  },

  commands: {
    'force-update': {
      usage: 'force-update on|off       holds everyone until they update',
      run({ world }, [state]) {
        world.facts.put('isUpdateForced', isOn(state))
        return `forced update: ${state}`
      },
    },
  },
}

/** The rules of intimacy are a picture with words in it: one for each language. */
function publicConfig() {
  const language = askedLanguage()
  // Chinese is the file without an ending: "zh" leads to intimacy_rule.svg, "en" to
  // intimacy_rule_en.svg.
  const end = language === 'zh' ? '' : `_${language}`
  return CosBusinessModel.of({ intimacyRuleImg: `cloud:/assets/images/relationship/intimacy_rule${end}.svg` })
}

/** Configuration that production publishes as a file: it has no envelope, as the answers of the API have. */
export function servePublicConfig(site: Hono) {
  // The host is put in after the model has become text, so one replacement reaches each address in
  // it, whatever field it is in. It is the host by which this request came.
  site.get('/settings/config.json', (c) =>
    c.body(withHost(writeJson(publicConfig()), c.req.url), 200, { 'Content-Type': 'application/json' }),
  )
}

import { EnvDataModel, MineConfigModel } from '../src/models/session'
import { answer, type Subject, signedIn } from './http'
import type { World } from './World'

declare module './World' {
  interface World {
    isUpdateForced: boolean
  }
}

const TAGS = ['唱歌', '聊天', '摄影', '治愈', '游戏', '户外', '阅读', '倾听', '派对', '运动', '宠物', '编程']

const RANDOM_NAMES = {
  1: ['追风的少年', '山海之间', '慢半拍先生', '夜航船', '北纬三十度', '旧唱片'],
  2: ['月亮邮递员', '橘子海', '云边小卖部', '软糖星球', '七月的雨', '晚风信箱'],
}

/** What the server decides for every copy of the app. */
export const configuration: Subject = {
  seed(world: World) {
    world.isUpdateForced = false
  },

  serve(api, world) {
    api.get('/v1/common/version', () =>
      answer(EnvDataModel.of({ forcedUpdate: world.isUpdateForced ? 1 : 0, isSwitch: true, showSoundBalloon: true })),
    )

    api.get('/v1/common/entrance/conf', signedIn(world), () =>
      answer(
        MineConfigModel.of({ showPartyTabbar: true, showLuckTree: 1, communityRuleUrl: 'cloud:/pages/rules.html' }),
      ),
    )

    api.get('/v1/config/user_tags', () => answer(TAGS.map((name, at) => ({ id: at + 1, name, img: '' }))))

    api.get('/v1/common/random/text', (c) => {
      const names = RANDOM_NAMES[c.req.query('gender') === '1' ? 1 : 2]
      return answer(names[Math.floor(Math.random() * names.length)])
    })
  },
}

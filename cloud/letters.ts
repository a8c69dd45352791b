/*
 * Takes in grades, reports and feedback from signed-in people and keeps them in one list in the
 * world. Each route checks its own fields and refuses with a text for the person. What passes goes
 * through a shared function that stores the body with its kind, sender and time.
 */
import { FeedbackModel } from '../src/models/feedback'
import { answer, isText, type Json, refuse, type Subject, signedIn } from './http'
import { say } from './texts'

interface Letter extends Json {
  kind: 'grade' | 'report' | 'feedback'
  from: number
  at: number
}

declare module './World' {
  interface World {
    letters: Letter[]
  }
}

/**
 * The id of a topic is its place here, counted from 1, so a line put in between shifts the ids
 * after it.
 */
const TOPICS: [string, string][] = [
  ['功能许愿', '说说你想要什么功能，会在什么时候用到它'],
  ['遇到问题', '哪个页面、做了什么、看到了什么？附上截图会更快解决'],
  ['账号相关', '登录、绑定手机、实名认证中遇到的麻烦'],
  ['充值与礼物', '写下充值时间和金额，我们马上核对'],
  ['夸夸我们', '喜欢哪里，告诉我们，我们会做得更好'],
]

/**
 * Whole numbers from 1 to the given most; a text such as "3" doesn't pass.
 */
const isNumber = (value: unknown, most: number) =>
  Number.isInteger(value) && Number(value) >= 1 && Number(value) <= most

/** What people write to those who make the app: grades, reports, wishes. */
export const letters: Subject = {
  seed(world) {
    world.letters = []
  },

  serve(api, world) {
    const login = signedIn(world)
    const keep = (kind: Letter['kind'], from: number, body: Json) => {
      // The body is spread first, so that fields in it named kind, from or at can't replace the
      // real ones.
      world.letters.push({ ...body, kind, from, at: Date.now() })
      return answer()
    }

    api.post('/v1/common/grade', login, (c) => {
      const me = c.get('me')
      if (!isNumber(c.get('body').score, 5)) return refuse('请先选择评分')
      me.hasGraded = true
      return keep('grade', me.id, c.get('body'))
    })

    api.post('/v1/common/report', login, (c) => {
      const { type, content, scene_type, pic_list } = c.get('body')
      if (!isNumber(type, 7) || !isNumber(scene_type, 6)) return refuse('请选择举报理由')
      if (!isText(content, 200)) return refuse('请输入举报描述')
      // Scene types 1 and 2 need at least one picture, 3 to 6 do without.
      if (scene_type <= 2 && !pic_list?.length) return refuse('请上传截图证据')
      return keep('report', c.get('me').id, c.get('body'))
    })

    api.get('/v1/common/feedback/options', login, () =>
      answer(TOPICS.map(([name, tips], at) => FeedbackModel.of({ id: at + 1, name: say(name), tips: say(tips) }))),
    )

    api.post('/v1/common/feedback', login, (c) => {
      if (!isText(c.get('body').content, 500)) return refuse('请添加文字描述~')
      return keep('feedback', c.get('me').id, c.get('body'))
    })
  },
}

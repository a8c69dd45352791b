/*
 * Takes in ratings, reports and feedback over HTTP and keeps all three in one table, told apart by
 * `kind`. Each route checks its input first and refuses with a message; only what passes reaches
 * the shared `keep`, which stores it under a new id. A rating also marks its person as having
 * graded, and five stars bring diamonds and a notice. The console command prints the whole table
 * as JSON, one entry a line.
 */
import { FeedbackModel } from '../src/models/feedback'
import { ServiceAccount } from '../src/models/im'
import { writeJson } from '../src/models/json'
import { int, list, maybe, text } from '../src/models/Model'
import { SystemNotice } from '../src/models/systemNotice'
import { listById } from './listById'
import { sayFrom } from './messages/say'
import { moveDiamonds } from './money/moveDiamonds'
import { areHere } from './server/addresses'
import { answer, type CloudModule, isText, refuse } from './server/http'
import type { Table } from './store/Table'
import { type CloudText, tr, trForAll } from './texts'
import { newId, type World } from './World'

// Feedback, ratings of the app, and reports about people and what they wrote.

interface Feedback {
  kind: 'grade' | 'report' | 'feedback'
  from: number
  at: number
  [written: string]: unknown
}

declare module './World' {
  interface World {
    /** Feedback, ratings and reports, by number. Saved worlds know them by this name. */
    feedback: Table<Feedback>
  }
}

/** By id: name, and what to write there. */
const TOPICS: Record<number, [name: CloudText, tips: CloudText]> = {
  1: ['功能许愿', '说说你想要什么功能，会在什么时候用到它'],
  2: ['遇到问题', '哪个页面、做了什么、看到了什么？附上截图会更快解决'],
  3: ['账号相关', '登录、绑定手机、实名认证中遇到的麻烦'],
  4: ['充值与礼物', '写下充值时间和金额，我们马上核对'],
  5: ['夸夸我们', '喜欢哪里，告诉我们，我们会做得更好'],
}

/** What the app promises for five stars. It comes once. */
const FIVE_STARS_DIAMONDS = 20

/**
 * The ledger is the memory of this gift: an entry with the reason 'fiveStars' under this person
 * ends the function before anything is paid or said. The reason searched for and the one written
 * by `moveDiamonds` must stay the same, or the gift would come again with each five-star rating.
 */
function thankForStars(world: World, person: number) {
  if (world.ledger.find(({ reason }) => reason === 'fiveStars', { under: [person] })) return
  moveDiamonds(world, person, FIVE_STARS_DIAMONDS, 'fiveStars')
  const notice = SystemNotice.of({ title: trForAll('五星好评'), desc: `+${FIVE_STARS_DIAMONDS} ${trForAll('钻石')}` })
  sayFrom(world, ServiceAccount.system, person, 'system_notice', notice)
}

/**
 * Both ends count: with 5 as `most`, 1 and 5 pass while 0 and 6 do not.
 */
const isChoice = (value: number, most: number) => value >= 1 && value <= most

export const feedback: CloudModule = {
  tables: ['feedback'],

  serve(api, world) {
    // `written` is spread first, so that a field of the same name in it can never replace the
    // kind, sender or time set here.
    const keep = (kind: Feedback['kind'], from: number, written: object) => {
      world.feedback.put(newId(world), { ...written, kind, from, at: Date.now() })
      return answer()
    }

    api.post('/v1/common/grade', { score: int, content: maybe(text) }, (me, grade) => {
      if (!isChoice(grade.score, 5)) return refuse('请先选择评分')
      // The words are optional: if they are absent or empty, this check is skipped.
      if (grade.content && !isText(grade.content, 500)) return refuse('输入内容超长')
      // Set by any accepted rating, whatever its score. Rating again is allowed and stored as a
      // further entry; only the diamonds are limited to once.
      world.people.change(me.id, { hasGraded: true })
      if (grade.score === 5) thankForStars(world, me.id)
      return keep('grade', me.id, grade)
    })

    const report = { type: int, content: text, scene_type: int, scene_id: maybe(int), pic_list: list(text) }
    api.post('/v1/common/report', report, (me, report) => {
      const { type, content, sceneType, picList } = report
      if (!isChoice(type, 7) || !isChoice(sceneType, 6)) return refuse('请选择举报理由')
      if (!isText(content, 200)) return refuse('请输入举报描述')
      // Scenes 1 and 2 need at least one picture; from 3 on an empty list is fine.
      if (sceneType <= 2 && picList.length === 0) return refuse('请上传截图证据')
      if (!areHere(picList)) return refuse('图片无法使用')
      return keep('report', me.id, report)
    })

    api.get('/v1/common/feedback/options', {}, () =>
      answer(listById(TOPICS, (id, [name, tips]) => FeedbackModel.whole({ id, name: tr(name), tips: tr(tips) }))),
    )

    api.post('/v1/common/feedback', { content: text, option_id: int, media_list: list(text) }, (me, feedback) => {
      if (!isText(feedback.content, 500)) return refuse('请添加文字描述~')
      if (!areHere(feedback.mediaList)) return refuse('图片无法使用')
      return keep('feedback', me.id, feedback)
    })
  },

  commands: {
    feedback: {
      usage: 'feedback                  grades, reports and feedback, the newest last',
      // An empty table joins to an empty string, which is falsy, so the fallback text is printed
      // instead.
      run: ({ world }) =>
        world.feedback
          .values()
          .map((entry) => writeJson(entry))
          .join('\n') || 'nobody wrote',
    },
  },
}

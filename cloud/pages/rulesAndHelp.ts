/*
 * Serves several pages of plain text that share one form: a title, a quiet sentence and a series
 * of headed paragraphs. `PAGES` ties each address to its texts, and `serveRules` registers a route
 * for each entry, so a further page needs only another entry there. The texts go through `tr` when
 * a page is requested.
 */
import type { Hono } from 'hono'
import { html } from 'hono/html'
import { type CloudText, tr } from '../texts'
import { webPage } from './webPage'

/** The web pages of rules, terms of payment and help. */
export function serveRules(site: Hono) {
  // `PAGES` is a constant declared further down, so this function may only be called once the
  // module has loaded completely.
  for (const { path, title, word, rules } of PAGES)
    site.get(path, (c) =>
      webPage(
        c,
        title,
        html`<p class="quiet">${tr(word)}</p>${rules.map(([name, text]) => html`<h2>${tr(name)}</h2><p>${tr(text)}</p>`)}`,
      ),
    )
}

/**
 * The order within a pair matters: the first text becomes the heading, the second the paragraph
 * below it.
 */
type Rules = readonly [name: CloudText, text: CloudText][]

const RULES: Rules = [
  ['好好说话', '把对面当成坐在身边的人。不辱骂，不嘲笑，不起哄。'],
  ['尊重拒绝', '别人不想聊、不想上麦、不想加好友，都不需要理由。'],
  ['保护自己', '不要透露住址、证件和验证码。有人向你借钱或推荐投资，请直接举报。'],
  ['内容有底线', '色情、暴力、赌博、诈骗，以及任何违法内容，发现一次即封禁。'],
  ['保护未成年人', 'Lumiq 只面向成年人。监护人可以在「青少年模式」中锁定应用。'],
  ['看到就说', '在聊天或主页的右上角、房间菜单里，都可以举报。我们会在 24 小时内处理。'],
]

const PAYMENT: Rules = [
  ['钻石是什么', '钻石用来送礼物、购买装扮和参加活动，只能在 Lumiq 里使用，不能兑换现金或转给别人。'],
  ['什么时候到账', '支付成功后钻石会自动到账，一般只要几秒。没有到账时，请在「遇到问题」里告诉我们充值的时间和金额。'],
  ['退款', '已经到账的钻石不支持退款。重复扣款或扣款后没有到账，我们会全额退回。'],
  ['理性消费', '请按自己的能力充值。未成年人不能充值，监护人可以在「青少年模式」中锁定应用。'],
]

/**
 * The names in 「」 are places in the app that readers are sent to, so they have to match what the
 * app shows.
 */
const HELP: Rules = [
  ['钻石没有到账？', '先看「明细记录」。付款方可能要几分钟才告诉我们，钱付出去了，钻石一定会到。'],
  ['多扣了钱？', '同一笔订单只会到账一次。重复扣的款，付款方会原路退回；三天内没有收到，请联系官方客服。'],
  ['不能付款？', '换一种支付方式再试。银行卡的限额和网络，都可能让付款停下。'],
  ['想找人问问？', '在消息里打开「官方客服」，说一说充值的时间和金额。'],
]

const MEMBERSHIP: Rules = [
  ['会员有什么', '会员期间，缘分、热气球、评论和打招呼的次数会增加。权益可能调整，会提前告诉你。'],
  ['什么时候开始', '支付成功后立即生效。还没到期时再次购买，会接在后面。'],
]

/**
 * Covers only renewing and cancelling; what a membership offers is told in `MEMBERSHIP`, on a page
 * of its own.
 */
const SUBSCRIPTION: Rules = [
  ['怎么续费', '会员到期时，付款方会按约定的价格扣款，并延长一个月。'],
  ['怎么取消', '在付款方的自动扣款设置里关闭即可，已经付过的时间照常有效。'],
]

/** Pages of rules and help, each with a sentence (`word`) before its sections. */
const PAGES: readonly { path: string; title: CloudText; word: CloudText; rules: Rules }[] = [
  // How people treat each other here.
  { path: '/pages/rules.html', title: '社区公约', word: '大家在一起，舒服最重要。', rules: RULES },
  { path: '/term/cn/payment.html', title: '充值协议', word: '充值之前，请花一分钟读完。', rules: PAYMENT },
  { path: '/pages/topup.html', title: '充值帮助', word: '钱的事，一件一件说清楚。', rules: HELP },
  { path: '/term/cn/vip.html', title: '会员服务协议', word: '开通之前，请花一分钟读完。', rules: MEMBERSHIP },
  {
    path: '/term/cn/continuous_subscription.html',
    title: '自动订阅服务协议',
    word: '开通之前，请花一分钟读完。',
    rules: SUBSCRIPTION,
  },
]

/*
 * Serves the app's requests for moments and comments and registers the module's tables, seed,
 * deeds and commands. A handler first looks up what the request names through Square, which yields
 * nothing for what is gone or blocked, then checks the input, and only then changes anything.
 * Residents are set to react after a moment or comment is stored. Answers are shaped by
 * momentsShownTo for the person who asks. Square holds no data of its own beyond the world, so
 * each group of routes can have its own instance.
 */
import { clamp } from '../../src/core/clamp'
import { int, list, text } from '../../src/models/Model'
import { MomentCommentRes, MomentImageModel, MomentListType } from '../../src/models/moment'
import { textDisplayLength } from '../../src/models/textDisplayLength'
import { addExperience } from '../people/addExperience'
import { isVip, type Person } from '../people/people'
import { isUploaded } from '../server/files'
import { type Api, answer, type CloudModule, isBlank, isText, refuse } from '../server/http'
import { limitEach } from '../server/limitEach'
import { pageAfter } from '../server/pageAfter'
import { dayOf } from '../time'
import type { World } from '../World'
import { momentCommands } from './momentCommands'
import { momentsShownTo } from './momentsShownTo'
import { recommendMoments } from './recommendMoments'
import type { Moment } from './records'
import { letResidentReply, letResidentsReact, momentDeeds } from './residentReactions'
import { Square } from './Square'
import { seedMoments } from './seedMoments'
import { serveThanks } from './thanks'

// Moments: posts with text and pictures, which others like and comment on.

const PAGE_SIZE = 20
const LONGEST_MOMENT = 1500
/**
 * Measured by textDisplayLength, not by the check used for moments, so the two limits do not count
 * in the same way.
 */
const LONGEST_COMMENT = 300
const MOST_PICTURES = 9
const COMMENTS_A_DAY = 10
const TOO_MANY_COMMENTS = 30032
const ANSWER = 2
/**
 * Any other action takes the like back.
 */
const LIKE = 1
const OLDEST_FIRST = 1

/**
 * Also the answer when a block hides the moment, so the two cases look the same to the app.
 */
const GONE = '动态已经被删除'
const COMMENT_GONE = '评论已经被删除'

export const countMoments = (world: World, id: number) => world.momentsOf.count({ under: [id] })

export function countMomentsToday({ moments, momentsOf }: World, id: number): number {
  let count = 0
  for (const [, moment] of momentsOf.walk({ under: [id], isReversed: true })) {
    // Walks from the newest id back and stops at the first moment of another day. With two of
    // today above one of yesterday it returns 2 without reading the rest. This needs ids that grow
    // with the time of telling.
    if (dayOf(moments.get(moment)!.at) !== dayOf()) break
    count++
  }
  return count
}

/** A page of what some people have told, the newest first. */
function momentsBy(world: World, people: readonly number[], lastId: string, size: number) {
  const last = Number(lastId)
  // Takes up to a full page from each person, because one person alone may fill it. If last is 0,
  // no bound is added and the newest come first.
  const ids = people.flatMap((by) =>
    world.momentsOf.values({ under: [by], ...(last && { to: [by, last] }), isReversed: true, limit: size }),
  )
  // With size 2 and the ids 9, 4 from one person and 7, 3 from another, the page is 9, 7. The next
  // page starts below 7 for both and gives 4, 3.
  const page = ids.sort((one, other) => other - one).slice(0, size)
  return { items: page.map((id) => world.moments.get(id)!), lastId: String(page.at(-1) ?? '') }
}

function serveMoments(api: Api, world: World) {
  const square = new Square(world)
  const checkPace = limitEach(10, 60_000)

  const asked = { list_type: int, user_id: int, moment_ids: text, last_id: text, size: int }
  api.get('/v1/moment/list', asked, (me, { listType, userId, momentIds, lastId, size: wanted }) => {
    // A size of 0 becomes 20, and whatever else is asked for is held between 1 and 20.
    const size = clamp(wanted || PAGE_SIZE, 1, PAGE_SIZE)
    const maySee = ({ by }: Readonly<Moment>) => square.maySee(me.id, by)
    const pageOf = (lists: { items: readonly Readonly<Moment>[]; lastId: string }) =>
      answer({ moments: lists.items.map(momentsShownTo(world, me).moment), last_id: lists.lastId })
    switch (listType) {
      case MomentListType.follow: {
        const followed = world.circles.values({ under: [me.id, 'following'] })
        // Blocked people are left out before the page is cut, so they do not make it shorter.
        const seen = followed.filter((by) => square.maySee(me.id, by))
        return pageOf(momentsBy(world, seen, lastId, size))
      }
      case MomentListType.user: {
        if (!square.maySee(me.id, userId)) return pageOf({ items: [], lastId: '' })
        const { items, lastId: next } = pageAfter(lastId, world.momentsOf, { under: [userId], size })
        return pageOf({ items: items.map((id) => world.moments.get(id)!), lastId: next })
      }
      case MomentListType.batch: {
        const ids = momentIds.split(',').slice(0, size).map(Number)
        // Moments that are gone or hidden are skipped, and the others keep the order in which they
        // were asked for.
        return pageOf({ items: ids.flatMap((id) => square.momentFor(me.id, id) ?? []), lastId: '' })
      }
      case MomentListType.recommend:
        return pageOf(recommendMoments(lastId, world, { isShown: maySee, size }))
      default:
        return pageOf(pageAfter(lastId, world.moments, { isShown: maySee, size }))
    }
  })

  api.post('/v1/moment/create', { content: text, images: list(MomentImageModel) }, (me, { content, images }) => {
    if (isBlank(content)) return refuse('请写点什么再发布')
    if (!isText(content, LONGEST_MOMENT)) return refuse('输入内容超长')
    if (images.length > MOST_PICTURES) return refuse('最多只能上传9张图片')
    if (!images.every(({ url }) => isUploaded(url))) return refuse('图片无法使用')
    // Comes after the checks, so refused input does not use up the ten a minute. The result is not
    // used: the call itself has to break off the request.
    checkPace(me.id)
    // Copies just these three fields, so nothing else that the app sends with a picture is stored.
    const pictures = images.map(({ url, width, height }) => ({ url, width, height }))
    letResidentsReact(world, square.publish({ by: me.id, at: Date.now(), text: content, pictures }))
    addExperience(world, me.id, 5)
    return answer()
  })

  api.post('/v1/moment/like', { moment_id: int, action: int }, (me, { momentId, action }) => {
    const moment = square.momentFor(me.id, momentId)
    if (!moment) return refuse(GONE)
    square.like(moment, me.id, action === LIKE)
    return answer()
  })

  api.post('/v1/moment/delete', { moment_id: int }, (me, { momentId }) => {
    const moment = square.momentFor(me.id, momentId)
    // Deleting what is already gone counts as done, so a repeated request does no harm.
    if (!moment) return answer()
    if (moment.by !== me.id) return refuse('只能删除自己的动态')
    square.removeMoment(moment)
    return answer()
  })
}

function serveComments(api: Api, world: World) {
  const square = new Square(world)
  const checkPace = limitEach(60, 60_000)
  const writtenFor = (me: Readonly<Person>, id: number, isAnswer: boolean) =>
    isAnswer ? square.commentFor(me.id, id) : square.momentFor(me.id, id)

  const asked = { moment_id: int, last_id: text, sort: int }
  api.get('/v1/moment/comments', asked, (me, { momentId, lastId, sort }) => {
    if (!square.momentFor(me.id, momentId)) return refuse(GONE)
    const shown = momentsShownTo(world, me)
    const page = shown.below(momentId, lastId, { isOldestFirst: sort === OLDEST_FIRST })
    return answer(
      MomentCommentRes.whole({
        totalCount: square.countBelow(me.id, momentId),
        comments: page.comments.map(shown.comment),
        lastId: page.lastId,
      }),
    )
  })

  api.get('/v1/moment/comment/replies', { comment_id: int, last_id: text }, (me, { commentId, lastId }) => {
    if (!square.commentFor(me.id, commentId)) return refuse(COMMENT_GONE)
    const shown = momentsShownTo(world, me)
    const page = shown.below(commentId, lastId)
    return answer({ replies: page.comments.map(shown.reply), last_id: page.lastId })
  })

  const words = { scene_id: int, scene_type: int, content: text }
  api.post('/v1/moment/comment/create', words, (me, { sceneId, sceneType, content }) => {
    // Only the scene type ANSWER looks for a comment; any other value takes the id as that of a
    // moment.
    const to = writtenFor(me, sceneId, sceneType === ANSWER)
    if (!to) return refuse(sceneType === ANSWER ? COMMENT_GONE : GONE)
    if (isBlank(content)) return refuse('请写点什么再发送')
    if (textDisplayLength(content) > LONGEST_COMMENT) return refuse('输入内容超长')
    checkPace(me.id)
    // The count must stand first: && would otherwise skip it for members, whose comments are
    // counted although the limit does not stop them.
    if (!square.countComment(me.id, COMMENTS_A_DAY) && !isVip(me)) {
      return refuse('今天的评论次数用完啦，开通会员可以继续聊', TOO_MANY_COMMENTS)
    }
    const comment = square.addComment(me.id, to, content)
    letResidentReply(world, comment)
    return answer(momentsShownTo(world, me).comment(comment))
  })

  api.post('/v1/moment/comment/like', { item_id: int, action: int }, (me, { itemId, action }) => {
    const comment = square.commentFor(me.id, itemId)
    if (!comment) return refuse(COMMENT_GONE)
    square.like(comment, me.id, action === LIKE)
    return answer()
  })

  api.post('/v1/moment/comment/delete', { item_id: int }, (me, { itemId }) => {
    const comment = square.commentFor(me.id, itemId)
    // As with moments, a comment that is gone or hidden by a block is answered as if it had been
    // deleted.
    if (!comment) return answer()
    // Allowed are the writer, the author of the moment and whoever began the thread. Answers below
    // go too, without a check for each.
    if (!square.mayRemoveComment(me.id, comment)) return refuse('不能删除这条评论')
    square.removeComment(comment)
    return answer()
  })
}

export const moments: CloudModule = {
  tables: ['moments', 'momentsOf', 'comments', 'commentsUnder', 'likes', 'commentsADay', 'momentNotices'],
  seed: seedMoments,
  deeds: momentDeeds,
  commands: momentCommands,

  serve(api, world) {
    serveMoments(api, world)
    serveComments(api, world)
    serveThanks(api, world)
  },
}

/*
 * Draws one row of the interaction list. The notice's action and target choose the wording, the
 * quote, the badge and the buttons, while the controller says what has just been liked or thanked.
 * A tap on the row opens the moment, and the buttons underneath call the controller or open a
 * chat. The notice's operateTime is in seconds and is multiplied by 1000 for the formatter.
 */
import { formatRelativeTime } from '../../core/formatRelativeTime'
import { navigateTo } from '../../core/navigation'
import { find } from '../../core/services'
import { tr } from '../../core/translations'
import {
  type MomentNotice,
  MomentNoticeAction,
  MomentNoticeTarget,
  momentNoticeActionOf,
  momentNoticeTargetOf,
} from '../../models/momentNotice'
import { AuthorTag, FriendTag } from '../../moment/RoleTags'
import { AppButton } from '../../ui/AppButton'
import { OpenRow, RowLink } from '../../ui/list/OpenRow'
import { UserAvatar } from '../../ui/people/UserAvatar'
import { AppImage } from '../../ui/picture/AppImage'
import type { InteractionNoticeController } from './InteractionNoticeController'

interface Props {
  notice: MomentNotice
  page: InteractionNoticeController
}

/**
 * Splits the row in two: whatever is not a like gets the comment badge and the buttons to like and
 * reply.
 */
const isLike = (notice: MomentNotice) => momentNoticeActionOf(notice) === MomentNoticeAction.like

/** There is no answer to deleted content; but whoever was thanked can still get a message. */
function canAnswer({ notice, page }: Props) {
  const { moment, comment } = notice
  // Either one being deleted is enough. If both are absent this is undefined, and the notice
  // doesn't count as deleted.
  const isGone = moment?.isDelete || comment?.isDelete
  // A like on a deleted moment has no buttons until its giver is thanked, and then only the one
  // for a message. If nothing is deleted, the row needs at least a moment or a comment to get
  // buttons.
  return isGone ? page.isThanked(notice) : moment || comment
}

/** One notice: who did what to which moment, and the buttons to answer. */
export const InteractionNoticeItem = ({ notice, page }: Props) => (
  <OpenRow class="px-20 py-12" onOpen={() => page.openMoment(notice)}>
    <div class="flex items-start gap-16">
      <Operator notice={notice} />
      <div class="min-w-0 flex-1">
        <p class="flex items-center gap-4 text-16 font-semibold">
          <span dir="auto" class="truncate">
            {notice.operator?.nickname}
          </span>
          {notice.operator?.isFriend && <FriendTag>{tr('好友')}</FriendTag>}
          {notice.operator?.isAuthor && <AuthorTag>{tr('作者')}</AuthorTag>}
        </p>
        <p class="mt-4 line-clamp-2 text-14 leading-[1.4] wrap-anywhere">
          <RowLink>
            <ActionText notice={notice} />
          </RowLink>
        </p>
        <Quote notice={notice} />
        <p class="mt-4 text-12 text-muted">{formatRelativeTime(notice.operateTime * 1000)}</p>
      </div>
      <MomentPreview notice={notice} />
    </div>
    {canAnswer({ notice, page }) && <Answers notice={notice} page={page} />}
  </OpenRow>
)

/**
 * The small badge lies over the corner of the avatar and lets pointer events through, so a tap on
 * it still lands on what is below.
 */
const Operator = ({ notice }: { notice: MomentNotice }) => (
  <span class="relative shrink-0">
    <UserAvatar user={notice.operator} size={48} scene="私聊头像" />
    <span class="pointer-events-none absolute -right-2 -bottom-2">
      <AppImage source={`assets/icons/im/interact_${isLike(notice) ? 'like' : 'comment'}.png`} width={20} height={20} />
    </span>
  </span>
)

function ActionText({ notice }: { notice: MomentNotice }) {
  if (isLike(notice)) {
    // The target is one of the person's own things: a moment, a comment, or else it is worded as a
    // reply.
    const target = momentNoticeTargetOf(notice)
    if (target === MomentNoticeTarget.moment) return <>{tr('赞了我的动态')}</>
    return <>{target === MomentNoticeTarget.comment ? tr('赞了我的评论') : tr('赞了我的回复')}</>
  }
  // Actions other than like and reply are worded as a comment on the moment. The page has already
  // held back the unknown ones, so they don't end up here.
  const isReply = momentNoticeActionOf(notice) === MomentNoticeAction.reply
  return (
    <>
      {isReply ? tr('回复你：') : tr('评论了我的动态：')}
      {notice.comment?.isDelete ? <Deleted /> : notice.comment?.content}
    </>
  )
}

/** The person's own comment that the notice is about. */
function Quote({ notice }: { notice: MomentNotice }) {
  // The quoted words come from notice.target, not from notice.comment, which holds the other
  // person's words in ActionText. The name beside them is the signed-in person's own. A notice
  // about a moment has nothing to quote.
  const isAboutComment = momentNoticeTargetOf(notice) !== MomentNoticeTarget.moment
  if (!isAboutComment || !notice.comment) return null
  return (
    <p class="mt-4 line-clamp-4 border-white/20 border-s-2 ps-8 text-12 leading-normal wrap-anywhere text-white/60">
      @{find('UserStore').mineInfo.value?.nickname}: {notice.target?.content}
    </p>
  )
}

const Deleted = () => (
  <span class="rounded-4 bg-white/10 px-4 text-12 whitespace-nowrap text-white/60">{tr('此内容已删除')}</span>
)

/**
 * The box keeps its size of 64 even with nothing inside, so rows line up whether or not the moment
 * has a photo or text.
 */
function MomentPreview({ notice: { moment } }: { notice: MomentNotice }) {
  // Deletion comes first: a deleted moment shows these words even if a photo is still attached.
  // Otherwise the photo wins over the text.
  const words = moment?.isDelete ? tr('此内容已删除') : moment?.content
  return (
    <div class="size-64 shrink-0 overflow-hidden rounded-16 bg-white/8 text-11 leading-[1.3] wrap-anywhere text-white/60">
      {!moment?.isDelete && moment?.photo ? (
        <AppImage source={moment.photo} width={64} height={64} />
      ) : (
        words && <p class="line-clamp-4 m-6">{words}</p>
      )}
    </div>
  )
}

/**
 * A like is answered with thanks, and once thanked, the same place offers a message. Comments and
 * replies can be liked and replied to instead.
 */
function Answers({ notice, page }: Props) {
  const isLiked = page.isLiked(notice)
  return (
    <div class="mt-8 flex gap-24 ps-64">
      {!isLike(notice) ? (
        <>
          <Answer
            icon={isLiked ? 'heart_light' : 'heart'}
            label={isLiked ? tr('已赞') : tr('赞')}
            onTap={() => page.toggleLike(notice)}
          />
          <Answer icon="comment" label={tr('回复')} onTap={() => page.reply(notice)} />
        </>
      ) : page.isThanked(notice) ? (
        <Answer
          icon="message"
          label={tr('消息')}
          onTap={() => navigateTo('/chatDetails', { arguments: notice.operator?.userId })}
        />
      ) : (
        <Answer icon="thank_flower" label={tr('感谢')} onTap={() => page.thank(notice)} />
      )}
    </div>
  )
}

/**
 * onTap may hand back anything, since some of the actions above are async and return promises.
 */
const Answer = ({ icon, label, onTap }: { icon: string; label: string; onTap: () => unknown }) => (
  <AppButton class="h-28 gap-4 text-12 text-white/60" onTap={onTap} takesOneTap>
    <AppImage source={`assets/icons/${icon}.png`} width={20} height={20} />
    {label}
  </AppButton>
)

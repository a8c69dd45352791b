/*
 * Draws one row below a moment, for comments and replies alike: avatar, name with tags, text, time
 * and heart. `isReply` makes a reply smaller and indents it further. Taps and long presses go to
 * the detail controller with `written`, which carries the comment together with its thread, while
 * the heart works on the moment actions directly.
 */
import { formatRelativeTime } from '../../core/formatRelativeTime'
import { find } from '../../core/services'
import { tr } from '../../core/translations'
import { HIDDEN_COMMENT, type ReplyModel } from '../../models/moment'
import type { UserInfoModel } from '../../models/user'
import { AppButton } from '../../ui/AppButton'
import { HoldArea } from '../../ui/HoldArea'
import { RowLink } from '../../ui/list/OpenRow'
import { openPerson } from '../../ui/people/openPerson'
import { UserAvatar } from '../../ui/people/UserAvatar'
import { AppImage } from '../../ui/picture/AppImage'
import { WrittenText } from '../../ui/WrittenText'
import { momentActions } from '../MomentActions'
import { AuthorTag, FriendTag } from '../RoleTags'
import { type CommentOrReply, isReply } from './commentRows'
import type { MomentDetailController } from './MomentDetailController'
import { DETAIL_SCENE } from './MomentHeader'

/** A comment or a reply. A tap replies to it, a long press shows what else can be done. */
export function CommentRow({ detail, written }: { detail: MomentDetailController; written: CommentOrReply }) {
  const { comment } = written
  // Either may be null. A receiver is named in front of the text, inside the same WrittenText, so
  // that the name counts towards its eight lines.
  const { sender, receiver } = comment
  // A hidden comment keeps its row, sender, time and heart; only its text gives way to a notice.
  return (
    <HoldArea
      class={`flex items-start gap-8 pr-12 ${isReply(written) ? 'pl-56' : 'pt-16 pl-20'}`}
      onTap={() => detail.reply(written)}
      onHold={detail.optionsOf(written)}
    >
      <UserAvatar
        user={sender}
        size={isReply(written) ? 24 : 32}
        isLive={!!sender?.roomId}
        isCalm
        scene={DETAIL_SCENE}
      />
      <div class="min-w-0 flex-1 text-14">
        <div class="flex min-h-20 items-center gap-4 text-white/60">
          <PersonName user={sender} />
          <Badges detail={detail} sender={sender} />
        </div>
        <WrittenText
          text={comment.status === HIDDEN_COMMENT ? tr('该内容疑似违规暂不可见') : comment.content}
          lines={8}
          class="mt-4"
        >
          {receiver && (
            <>
              {tr('回复 ')}
              <PersonName user={receiver} />
              {': '}
            </>
          )}
        </WrittenText>
        <p class="mt-4 text-12 text-muted">
          {formatRelativeTime(comment.createTimestamp * 1000)}
          <RowLink class="ml-12 inline-block">{tr('回复')}</RowLink>
        </p>
      </div>
      <Heart comment={comment} />
    </HoldArea>
  )
}

/**
 * Without a user there is no tap handler and the name stays empty. `dir="auto"` takes the
 * direction from the name itself, so a right-to-left name reads properly within the row.
 */
const PersonName = ({ user }: { user: UserInfoModel | null }) => (
  <AppButton
    class="inline-block max-w-full min-w-0 shrink align-bottom text-white/60"
    onTap={user && (() => openPerson(user.userId, DETAIL_SCENE))}
  >
    <span dir="auto" class="block truncate">
      {user?.nickname}
    </span>
  </AppButton>
)

function Badges({ detail, sender }: { detail: MomentDetailController; sender: UserInfoModel | null }) {
  if (!sender) return null
  // While the moment is null, `?.` gives undefined, which equals no user id: nobody is marked as
  // the author then.
  const isAuthor = sender.userId === detail.moment.value?.userId
  // Being oneself comes before being the author, so authors see their own comments marked as
  // theirs. At most one of the two tags appears, but the friend tag may stand beside it.
  const role = sender.userId === find('UserStore').userId ? tr('我') : isAuthor ? tr('作者') : null
  return (
    <>
      {role && <AuthorTag>{role}</AuthorTag>}
      {sender.isFriend && <FriendTag>{tr('好友')}</FriendTag>}
    </>
  )
}

/**
 * Serves comments and replies, as both go through `likeOfComment`. The label names what a tap will
 * do, not the present state: with the like on, it offers to take it back. The count is shown in
 * full, whereas CountButton passes its number through `cappedCount`.
 */
function Heart({ comment }: { comment: ReplyModel }) {
  const like = momentActions().likeOfComment(comment)
  return (
    <AppButton
      class="min-w-40 flex-col self-start font-number text-12 text-muted"
      label={`${like.isOn ? tr('取消赞') : tr('赞')} ${like.count}`}
      onTap={() => like.toggle()}
    >
      <AppImage source={like.isOn ? 'assets/icons/heart_light.png' : 'assets/icons/heart.png'} width={20} height={20} />
      {like.count}
    </AppButton>
  )
}

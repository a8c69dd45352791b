/*
 * Draws one chat of the list as a row that opens the chat when tapped and offers pinning and
 * deleting when slid aside. What it shows comes from two sources: the conversation itself, with
 * its last message and unread count, and the cached profile of the peer, which goes first where it
 * has a name or picture. All actions go to the tab's controller; the row keeps no state of its
 * own.
 */
import { formatRelativeTime } from '../../core/formatRelativeTime'
import { find } from '../../core/services'
import { tr } from '../../core/translations'
import { type ImConversation, ServiceAccount } from '../../models/im'
import { SlidableRow } from '../../ui/list/SlidableRow'
import { Nickname } from '../../ui/people/Nickname'
import { UserAvatar } from '../../ui/people/UserAvatar'
import { UserBadgeRow } from '../../ui/people/UserBadgeRow'
import { AppImage } from '../../ui/picture/AppImage'
import { UnreadBadge } from '../../ui/UnreadBadge'
import { dataOf } from '../kinds/dataOf'
import { summaryOf } from '../kinds/summaryOf'
import type { MessageTabController } from './MessageTabController'

interface Props {
  conversation: ImConversation
  tab: MessageTabController
}

/** One chat in the list. Sliding it shows its buttons. */
export const ConversationRow = ({ conversation, tab }: Props) => (
  <SlidableRow
    class={conversation.isPinned ? 'bg-[#1b1a27]' : 'bg-page'}
    actions={[
      ...(tab.conversations.isOnServer(conversation.peer)
        ? [
            {
              label: tr(conversation.isPinned ? '取消置顶' : '置顶'),
              class: 'bg-[#4b4a5c]',
              // `togglePin` asks for the opposite of the `isPinned` this row was drawn with, the
              // same value that chose the label, so the tap does what the label says.
              onTap: () => tab.togglePin(conversation),
            },
          ]
        : []),
      { label: tr('删除'), class: 'bg-danger', onTap: () => tab.delete(conversation) },
    ]}
  >
    <button
      type="button"
      class="flex h-76 w-full items-center gap-12 px-20 text-start"
      onClick={() => void tab.openConversation(conversation)}
    >
      <PeerFace {...conversation} />
      <div class="min-w-0 flex-1">
        <NameLine conversation={conversation} tab={tab} />
        <div class="mt-4 flex items-center gap-8">
          {conversation.last?.status === 'failed' && (
            <AppImage class="-mr-4" source="assets/icons/im/msg_failed.png" width={16} height={16} alt={tr('未发送')} />
          )}
          <p dir="auto" class="min-w-0 flex-1 truncate text-14 text-muted">
            {textBelowName(conversation)}
          </p>
          <UnreadBadge count={conversation.unread} />
        </div>
      </div>
    </button>
  </SlidableRow>
)

/**
 * `||` also passes over an empty string, so a cached profile without a picture falls back to the
 * one in the conversation. The online state is undefined for a peer whose status is not known.
 */
function PeerFace({ peer: userId, avatar }: ImConversation) {
  const known = find('UserStore').cachedUserInfo(userId)
  return (
    <UserAvatar
      user={{ userId, avatar: known?.avatar || avatar }}
      frameId={known?.avatarFrameId}
      isOnline={find('ImManager').userStatuses.value.get(userId)}
      size={48}
      onTap={null}
    />
  )
}

/**
 * The row of the newcomers account differs twice: a fixed badge stands where others have their
 * label, and it shows no time. For the others an empty label draws nothing, which is also the case
 * before the labels have been loaded.
 */
function NameLine({ conversation: { peer, nickname, last }, tab }: Props) {
  const known = find('UserStore').cachedUserInfo(peer)
  const isVip = known?.isVip === 1
  const isNewcomers = peer === ServiceAccount.newcomers
  const label = tab.labelOf(peer).value
  return (
    <div class="flex items-center gap-6 text-16">
      <span class="flex min-w-0 items-center gap-6">
        <Nickname isOneLine class="font-semibold" name={known?.nickname || nickname} isVip={isVip} />
        {isVip && <UserBadgeRow user={{ isVip: 1 }} height={16} />}
      </span>
      {isNewcomers ? (
        <span class="shrink-0 rounded-8 bg-linear-to-r from-accent to-female px-6 py-1 text-10">{tr('流量扶持')}</span>
      ) : (
        label && <span class="shrink-0 rounded-8 border border-accent/60 px-6 text-10 text-accent">{label}</span>
      )}
      {!isNewcomers && last && (
        <time class="ml-auto shrink-0 pl-4 text-12 text-muted">{formatRelativeTime(last.time)}</time>
      )}
    </div>
  )
}

/**
 * The check for a missing message comes first because the cases below read `last`. The newcomers
 * account gets a fixed sentence whatever its message says; a system notice shows its description,
 * or a general word if it has none or can't be read as a notice; everybody else gets the summary
 * of the message.
 */
function textBelowName({ peer, last }: ImConversation): string {
  if (!last) return ''
  if (peer === ServiceAccount.newcomers) return tr('有新朋友来Pelmo啦，快去欢迎吧')
  if (peer === ServiceAccount.system) return dataOf('system_notice', last)?.desc || tr('[系统消息]')
  return summaryOf(last)
}

/*
 * Lists people who have just registered, newest first, each with a button to greet them. The
 * controller holds the greeting settings and who has been greeted, and the cards and the banner
 * draw from that. A tap on a card's button goes to greetNewcomer, and the card then shows a label
 * in place of the button. If the greeting fails, the button returns.
 */
import { formatRelativeTime } from '../../core/formatRelativeTime'
import type { Layer } from '../../core/layers'
import { screen } from '../../core/Slot'
import { find } from '../../core/services'
import { tr } from '../../core/translations'
import type { ImMessage } from '../../models/im'
import { AppButton } from '../../ui/AppButton'
import { Page } from '../../ui/Page'
import { LevelBadge } from '../../ui/people/LevelBadge'
import { UserAvatar } from '../../ui/people/UserAvatar'
import { AppImage } from '../../ui/picture/AppImage'
import { dataOf } from '../kinds/dataOf'
import { NewestFirstList } from '../page/NewestFirstList'
import { NewcomerListController } from './NewcomerListController'

/**
 * The list gets a bare div for when it is empty, so no message is shown in that case.
 */
export default screen(
  (page: Layer) => new NewcomerListController(page),
  (list) => (
    <Page
      title={tr('新人推荐')}
      actions={
        <AppButton class="h-40 px-6 text-14 whitespace-nowrap text-white/80" onTap={list.openSettings}>
          {tr('打招呼设置')}
        </AppButton>
      }
      // Not above the list: it comes later than that, and would push it down under a finger.
      foot={<GreetingBanner list={list} />}
    >
      <NewestFirstList
        page={list}
        draw={(message) => <NewcomerCard message={message} list={list} />}
        rowHeight={72}
        empty={<div />}
      />
    </Page>
  ),
)

/** Leads whoever has no greeting yet to its settings. */
function GreetingBanner({ list }: { list: NewcomerListController }) {
  const hi = list.hiSettings.value
  // Null covers both still loading and failed to load, so nobody is told to set up a greeting they
  // may already have. A recorded voice hides the banner even while it is in review.
  if (!hi || hi.audioMsg || hi.textMsg) return null
  return (
    <AppButton
      class="mx-20 mt-12 mb-[max(20px,env(safe-area-inset-bottom))] min-h-52 justify-between gap-12 rounded-16 bg-white/10 px-16 py-12 text-start text-14"
      onTap={list.openSettings}
    >
      <span class="absolute -top-8 left-0 rounded-8 rounded-es-0 bg-linear-to-r from-accent to-female px-6 py-1 text-10">
        {tr('流量扶持')}
      </span>
      {tr('新人打招呼语设置')}
      <span class="flex shrink-0 items-center gap-4 text-accent">
        {tr('去设置')}
        <AppImage source="assets/icons/im/newcomer_setting_arrow.png" width={14} height={14} />
      </span>
    </AppButton>
  )
}

/**
 * Being online is undefined until the person's status has arrived. The level is compared with
 * null, so level 0 still gets its badge.
 */
function NewcomerCard({ message, list }: { message: ImMessage; list: NewcomerListController }) {
  const newcomer = dataOf('new_user_notice', message)?.newUser
  // A message that carries no newcomer leaves its row empty.
  if (!newcomer) return null
  // The notice holds the profile as it was sent. The controller asks for current ones, and a
  // cached profile is preferred as soon as there is one.
  const user = find('UserStore').cachedUserInfo(newcomer.userId) ?? newcomer
  return (
    <div class="flex items-center gap-12 px-20 py-12">
      <UserAvatar
        user={user}
        frameId={user.avatarFrameId}
        size={48}
        isOnline={find('ImManager').userStatuses.value.get(user.userId)}
        scene="私聊头像"
      />
      <div class="min-w-0 flex-1">
        <p class="flex items-center gap-6 text-16 font-semibold">
          <span dir="auto" class="truncate">
            {user.nickname}
          </span>
          {user.level !== null && <LevelBadge level={user.level} height={22} />}
        </p>
        <p class="mt-2 text-12 text-white/60">{tr('%注册').replace('%', formatRelativeTime(message.time))}</p>
      </div>
      {list.isGreeted(user) ? (
        <span class="shrink-0 text-14 text-white/60">{tr('已打招呼')}</span>
      ) : (
        <AppButton
          class="h-32 w-64 gap-4 rounded-16 bg-linear-to-r from-accent to-female text-14 font-semibold"
          onTap={() => list.greetNewcomer(user)}
        >
          {tr('打招呼')}
        </AppButton>
      )}
    </div>
  )
}

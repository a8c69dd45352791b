/*
 * Shows the help records in two tabs, one for each entry of `HELP_SIDES`. The tab index picks the
 * side to load, the controller stores the answer under that side, and each list draws what is
 * stored there. The labels of the tab bar must therefore stand in the same order as `HELP_SIDES`.
 */
import { useEffect } from 'preact/hooks'
import { formatEpochMillis } from '../../core/formatEpochMillis'
import { tr } from '../../core/translations'
import { upToDate } from '../../core/upToDate'
import type { WishHistoryModel } from '../../models/wish'
import { AppButton } from '../../ui/AppButton'
import { UserAvatar } from '../../ui/people/UserAvatar'
import { AppImage } from '../../ui/picture/AppImage'
import { failureKind, StatusView } from '../../ui/StatusView'
import { TabPageView } from '../../ui/tabs/TabPageView'
import { WaveTabBar } from '../../ui/tabs/WaveTabBar'
import { HELP_SIDES, type WishController } from './WishController'
import type { HelpSide } from './wishApi'
import { BackHeader } from './wishLooks'

/** Who helped me, and whom I helped. */
export function WishRecords({ wishes }: { wishes: WishController }) {
  // The controller loads when the tab index changes, but opening this view changes no index, so
  // the current tab is loaded here. The cleanup disposes of the loader when the view goes.
  useEffect(() => {
    const load = upToDate(() => wishes.loadHelpRecords())
    void load()
    return load.dispose
  }, [wishes])
  return (
    <>
      <BackHeader title={tr('心愿助力记录')} onBack={wishes.openMain} />
      <div class="flex min-h-0 flex-1 flex-col rounded-24 bg-sheet text-white">
        <WaveTabBar tabs={wishes.recordTabs} labels={[tr('助力我的'), tr('我助力的')]} align="fill" />
        <TabPageView tabs={wishes.recordTabs}>
          {HELP_SIDES.map((side) => (
            <Records key={side} side={side} wishes={wishes} />
          ))}
        </TabPageView>
      </div>
    </>
  )
}

const Records = ({ side, wishes }: { side: HelpSide; wishes: WishController }) => {
  // Null means that no answer has come yet. An answer without data is a failure of a side that had
  // nothing to show, because `keepOrTake` holds on to earlier data when a reload fails.
  const { value: answer } = wishes.records[side]
  if (!answer) return <StatusView kind="loading" />
  // The retry passes no index, so it loads the tab that is selected at the tap. The arrow function
  // keeps a tap argument from being taken for `at`.
  if (!answer.data)
    return <StatusView kind={failureKind(answer)} text={answer.errorMessage} onTap={() => wishes.loadHelpRecords()} />
  if (answer.data.length === 0) return <StatusView kind="empty" />
  // One person can have helped many times, so the key joins the time to the user id.
  return (
    <div class="scroll-area flex-1 px-12">
      {answer.data.map((record) => (
        <HelpRecord
          key={`${record.createTimestamp} ${record.user.userId}`}
          record={record}
          hasHelpedMe={side === 'helpedMe'}
          onTap={() => wishes.openChat(record.user.userId)}
        />
      ))}
    </div>
  )
}

interface RecordProps {
  record: WishHistoryModel
  hasHelpedMe: boolean
  onTap: () => void
}

const HelpRecord = ({ record: { user, gift, count, createTimestamp }, hasHelpedMe, onTap }: RecordProps) => (
  <div class="flex items-center gap-12 py-8 text-12">
    <AppImage class="rounded-8 bg-white/5" source={gift.icon} width={56} height={56} />
    <div class="min-w-0 flex-1">
      <p class="flex items-center gap-4">
        <UserAvatar user={user} size={20} scene="语音房头像点击" />
        <span dir="auto" class="truncate">
          {user.nickname}
        </span>
        {hasHelpedMe && <span class="shrink-0 text-white/60">{tr('赠送了我')}</span>}
      </p>
      <p class="mt-4">
        {gift.name} <span class="font-number">×{count}</span>
      </p>
      <p class="mt-4 truncate font-number text-10 text-white/40">
        {formatEpochMillis(createTimestamp, 'yyyy/MM/dd HH:mm:ss')}
      </p>
    </div>
    <AppButton class="h-32 min-w-76 rounded-16 bg-white/10 px-10" onTap={onTap}>
      {hasHelpedMe ? tr('感谢TA') : tr('和TA聊聊')}
    </AppButton>
  </div>
)

/*
 * Lays out the messages tab: a header with search and address book, the refreshable list of chats
 * under its entry card, and the offers that float at the bottom. State and actions live in
 * `MessageTabController`; the components here read its values and pass it down to the rows.
 * Whether the notification bar is shown also decides how much room the list and the first-charge
 * entrance leave below.
 */
import { screen } from '../../core/Slot'
import { find } from '../../core/services'
import { tr } from '../../core/translations'
import { AfterFrame } from '../../ui/AfterFrame'
import { ImageButton } from '../../ui/AppButton'
import { FailureLine } from '../../ui/FailureLine'
import { AppRefreshView } from '../../ui/list/AppRefreshView'
import { PagedListSection } from '../../ui/list/PagedListView'
import { StatusView } from '../../ui/StatusView'
import { showToast } from '../../ui/toast'
import { FloatingFirstCharge } from '../../wallet/firstCharge/FirstChargeEntrance'
import { OtherDeviceBar } from '../OtherDeviceBar'
import { ChatEntryCard } from './ChatEntryCard'
import { ConversationRow } from './ConversationRow'
import { MessageTabController } from './MessageTabController'
import { NotificationTipBar } from './NotificationTipBar'

export default screen(
  () => new MessageTabController(),
  (tab) => <MessageTab tab={tab} />,
)

const MessageTab = ({ tab }: { tab: MessageTabController }) => (
  <div class="relative flex size-full flex-col pt-safe">
    <header class="flex h-56 shrink-0 items-center pr-12 pl-20">
      <h1 class="mr-auto text-24 font-bold">{tr('消息')}</h1>
      <ImageButton
        class="size-48"
        source="assets/icons/search.png"
        imageSize={32}
        label={tr('搜索')}
        onTap={tab.openSearch}
      />
      <ImageButton
        class="size-48"
        source="assets/icons/address_book.png"
        imageSize={32}
        label={tr('通讯录')}
        onTap={tab.openAddressBook}
      />
    </header>
    <OtherDeviceBar class="mx-20" />
    <AfterFrame>
      <Conversations tab={tab} />
    </AfterFrame>
    <FloatingFirstCharge class={tab.mayAskForNotifications.value ? 'bottom-80' : 'bottom-16'} />
    {tab.mayAskForNotifications.value && <NotificationTipBar tab={tab} />}
  </div>
)

function Conversations({ tab }: { tab: MessageTabController }) {
  // A failed reload is reported only by a toast; this function does not touch the chats already
  // shown.
  const refresh = async () => {
    const { isSuccess, errorMessage } = await tab.conversations.reloadFirstPage()
    if (!isSuccess) showToast(errorMessage)
  }
  // Paging goes by `list`, but the rows come from `chats`, which adds unsent messages and sorts
  // the result. `rowHeight` has to match the `h-76` of the button in `ConversationRow`, so change
  // both together.
  return (
    <AppRefreshView onRefresh={refresh}>
      <ChatEntry tab={tab} />
      <PagedListSection
        list={tab.conversations}
        items={tab.conversations.chats.value}
        row={(conversation) => <ConversationRow conversation={conversation} tab={tab} />}
        rowHeight={76}
        class={tab.mayAskForNotifications.value ? 'pb-72' : 'pb-12'}
        empty={<StatusView kind="empty" text={tr('暂无消息')} />}
      />
    </AppRefreshView>
  )
}

/**
 * Keeps its place whatever the server says, and from a first start on, when nobody knows yet who gets it: a list that
 * moves is tapped in the wrong row.
 */
const ChatEntry = ({ tab }: { tab: MessageTabController }) => {
  // A config that has not arrived hides nothing: only one that is there and says something other
  // than 1 does. An answer of null means the entry was never asked for.
  const { value: config } = find('UserStore').mineConfig
  const answer = tab.chatEntry.value
  if (!answer || (config && config.showTakeLook !== 1)) return null
  const hasFailed = answer !== 'loading' && !answer.isSuccess
  // The card needs both the config and a successful answer, and success without data draws
  // nothing. In the cases left, such as an answer that came before the config, an empty box of the
  // card's height holds the place; after a failure it carries a line that loads again when tapped.
  if (config && answer !== 'loading' && answer.isSuccess) return answer.data && <ChatEntryCard entry={answer.data} />
  return (
    <div class="mx-20 mt-4 mb-8 grid h-72 shrink-0 rounded-16 bg-white/5 text-white/60">
      {hasFailed && <FailureLine text={answer.errorMessage} onTap={tab.loadChatEntry} />}
    </div>
  )
}

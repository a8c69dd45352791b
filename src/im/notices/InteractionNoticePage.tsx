/*
 * Shows the interaction notices, newest first, with a single controller behind the whole page.
 * Each message is unpacked into a notice and drawn as an InteractionNoticeItem, or as a plain line
 * of text if this build can't tell what it is.
 */
import type { Layer } from '../../core/layers'
import { navigateTo } from '../../core/navigation'
import { screen } from '../../core/Slot'
import { tr } from '../../core/translations'
import type { ImMessage } from '../../models/im'
import { MomentNoticeAction } from '../../models/momentNotice'
import { AppButton } from '../../ui/AppButton'
import { Page } from '../../ui/Page'
import { StatusView } from '../../ui/StatusView'
import { dataOf } from '../kinds/dataOf'
import { NewestFirstList } from '../page/NewestFirstList'
import { InteractionNoticeController } from './InteractionNoticeController'
import { InteractionNoticeItem } from './InteractionNoticeItem'

export default screen(
  (page: Layer) => new InteractionNoticeController(page),
  (notices) => (
    <Page title={tr('互动通知')}>
      <NewestFirstList page={notices} draw={drawIn(notices)} rowHeight={132} empty={<NoNotices />} />
    </Page>
  ),
)

/**
 * Typed as plain numbers so that includes takes any actionType, also one this build doesn't know.
 */
const knownActions = Object.values<number>(MomentNoticeAction)

/**
 * Takes the controller first and returns the function that the list calls with a message.
 */
const drawIn = (page: InteractionNoticeController) => (message: ImMessage) => {
  const notice = dataOf('moment_notice', message)
  // Both a message without a notice and a notice with an unknown action fall through to the
  // request to upgrade.
  if (notice && knownActions.includes(notice.actionType)) return <InteractionNoticeItem notice={notice} page={page} />
  return <p class="px-20 py-12 text-14 text-white/60">{tr('请升级最新版本查看')}</p>
}

/**
 * Instead of a bare empty view it offers a way to publish a moment, which others could then like.
 */
const NoNotices = () => (
  <StatusView
    kind="empty"
    text={tr('你还没收到点赞消息，快和大家互动一下吧～')}
    action={
      <AppButton
        class="mt-8 h-32 min-w-96 rounded-16 bg-accent px-16 text-14 text-white"
        onTap={() => navigateTo('/publishMoment', { parameters: { scene: '互动通知' } })}
      >
        {tr('发布动态')}
      </AppButton>
    }
  />
)

/*
 * Shows the system account's messages in a MessageList that knows a single kind of item. The
 * controller adds only a cleanup to what MessagePageController does.
 */
import { resetActivityExposure } from '../../core/activityExposure'
import type { Layer } from '../../core/layers'
import { screen } from '../../core/Slot'
import { tr } from '../../core/translations'
import { ServiceAccount } from '../../models/im'
import { AppNavBar } from '../../ui/AppNavBar'
import { StatusView } from '../../ui/StatusView'
import { SYSTEM_NOTICE_PLACE, systemNoticeItem } from '../kinds/systemNoticeItem'
import { MessageList } from '../page/MessageList'
import { MessagePageController } from '../page/MessagePageController'

class SystemNoticeController extends MessagePageController {
  constructor(page: Layer) {
    super(page, ServiceAccount.system)
    // The reset is handed over to run when the page is disposed of, not called here.
    this.own(() => resetActivityExposure(SYSTEM_NOTICE_PLACE))
  }
}

/**
 * Made once, outside the drawing code, so the list is given the same array each time.
 */
const kinds = [systemNoticeItem]

export default screen(
  (page: Layer) => new SystemNoticeController(page),
  (notices) => (
    <div class="flex h-full flex-col">
      <AppNavBar title={tr('系统通知')} />
      <MessageList page={notices} kinds={kinds} empty={<StatusView kind="empty" />} />
    </div>
  ),
)

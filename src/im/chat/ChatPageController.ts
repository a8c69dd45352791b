import { fetchUserInfo } from '../../account/ownUser'
import type { Layer } from '../../core/layers'
import { computed } from '../../core/reactive'
import { find } from '../../core/services'
import { trackEvent } from '../../core/tracking'
import { InputBarController } from '../../ui/input/bar/InputBarController'
import { showNotificationAlertAfterInteraction } from '../notificationAlert'
import { MessagePageController } from '../page/MessagePageController'
import { writeMessage } from '../writeMessage'

/** A Chinese character or an emoji takes two. */
const LONGEST = 2000

/** The chat of two. */
export class ChatPageController extends MessagePageController {
  readonly scene = this.page.parameters.scene ?? null
  readonly bar = this.own(
    new InputBarController(this.page, { maxLength: LONGEST, onSend: (text) => void this.sendText(text) }),
  )
  readonly isOnline = computed(() => find('ImManager').userStatuses.value.get(this.peer) ?? false)

  constructor(page: Layer) {
    super(page)
    trackEvent('private_chat_page', { enter_type: this.scene })
    void fetchUserInfo(this.peer, { includeRoom: true, includeSoundCard: true })
    void find('ImManager').getUserStatus([this.peer])
    this.own(() => void showNotificationAlertAfterInteraction('privateChat'))
  }

  sendText = (text: string) => this.send(writeMessage(this.peer, { data: text }))

  override rewrite = (text: string) => {
    this.bar.text.value = text
    this.bar.write()
  }
}

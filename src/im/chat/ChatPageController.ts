import { fetchUserInfo } from '../../account/ownUser'
import type { Layer } from '../../core/layers'
import { computed, reactive } from '../../core/reactive'
import { find } from '../../core/services'
import { trackEvent } from '../../core/tracking'
import { showNotificationAlertAfterInteraction } from '../notificationAlert'
import { MessagePageController } from '../page/MessagePageController'
import { writeMessage } from '../writeMessage'

/** The chat of two. */
export class ChatPageController extends MessagePageController {
  readonly scene = this.page.parameters.scene ?? null
  readonly text = reactive('')
  /** Null: there is nothing to send. */
  readonly sendText = computed(() => (this.text.value.trim() ? this.sendTyped : null))
  readonly isOnline = computed(() => find('ImManager').userStatuses.value.get(this.peer) ?? false)

  constructor(page: Layer) {
    super(page)
    trackEvent('private_chat_page', { enter_type: this.scene })
    void fetchUserInfo(this.peer, { includeRoom: true, includeSoundCard: true })
    void find('ImManager').getUserStatus([this.peer])
    this.own(() => void showNotificationAlertAfterInteraction('privateChat'))
  }

  private sendTyped = () => {
    const text = this.text.peek().trim()
    this.text.value = ''
    return this.send(writeMessage(this.peer, { data: text }))
  }
}

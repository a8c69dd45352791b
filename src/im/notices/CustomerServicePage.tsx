/*
 * Puts together the chat with customer service from the general message page, a short list of
 * message kinds and an input bar with a photo button. The screen makes a controller for its layer,
 * and the page draws from it. A text goes from the bar through `writeMessage` to `send`, always to
 * the same peer, while photos take their way through `sendPhoto`.
 */
import { fetchUserInfo } from '../../account/ownUser'
import type { Layer } from '../../core/layers'
import { screen } from '../../core/Slot'
import { tr } from '../../core/translations'
import { upToDate } from '../../core/upToDate'
import { ServiceAccount } from '../../models/im'
import { ImageButton } from '../../ui/AppButton'
import { AppNavBar } from '../../ui/AppNavBar'
import { InputBar } from '../../ui/input/bar/InputBar'
import { InputBarController } from '../../ui/input/bar/InputBarController'
import { StatusView } from '../../ui/StatusView'
import { TapToClose } from '../../ui/TapToClose'
import { keepDraft } from '../chat/keepDraft'
import { sendPhoto } from '../chat/sendMedia'
import { greetingItem } from '../kinds/greetingItem'
import { imageItem } from '../kinds/imageItem'
import { recalledItem } from '../kinds/recalledItem'
import { textItem } from '../kinds/textItem'
import { unknownItem } from '../kinds/unknownItem'
import { MessageList } from '../page/MessageList'
import { MessagePageController } from '../page/MessagePageController'
import { MAX_MESSAGE_LENGTH, writeMessage } from '../writeMessage'

/** The chat with customer service. */
class CustomerServiceController extends MessagePageController {
  /**
   * Fields are set up right after `super(...)` returns, so `this.page` can be used here and
   * `this.bar` is ready for the rest of the constructor.
   */
  readonly bar = this.own(
    new InputBarController(this.page, {
      maxLength: MAX_MESSAGE_LENGTH,
      onSend: (text) => void this.send(writeMessage(this.peer, { data: text })),
      isKept: true,
    }),
  )

  constructor(page: Layer) {
    super(page, ServiceAccount.customerService)
    this.own(keepDraft(this.bar, this.peer))
    // The last pair of brackets runs the loading once right away. It is not awaited, so the page
    // can be drawn before the profile is there.
    void this.own(upToDate(() => fetchUserInfo(this.peer, { includeRoom: true })))()
  }

  /**
   * Replaces whatever stands in the bar, then opens the keyboard so that the text can be edited.
   */
  override rewrite = (text: string) => {
    this.bar.text.value = text
    this.bar.openKeyboard()
  }
}

/**
 * `unknownItem` accepts every message and so has to stay last. What none of the others takes is
 * shown as a hint to upgrade.
 */
const kinds = [recalledItem, textItem, greetingItem, imageItem, unknownItem]

export default screen(
  (page: Layer) => new CustomerServiceController(page),
  (help) => <CustomerServicePage help={help} />,
)

/**
 * The title prefers the name from the loaded profile and falls back to the one in the
 * conversation; until one of them is known, there is none.
 */
const CustomerServicePage = ({ help }: { help: CustomerServiceController }) => (
  <div class="flex h-full flex-col">
    <AppNavBar title={help.peerUser.value?.nickname ?? help.conversation.value?.nickname} />
    <TapToClose class="flex min-h-0 flex-1 flex-col" onClose={help.bar.close}>
      <MessageList page={help} kinds={kinds} empty={<StatusView kind="empty" />} />
    </TapToClose>
    <InputBar
      bar={help.bar}
      hint={tr('想和Ta说点什么？')}
      before={
        <ImageButton
          source="assets/icons/im/msg_input_photo.png"
          label={tr('照片')}
          onTap={() => {
            // Closes the bar before the choice of a photo begins, so that its keyboard does not
            // stay open meanwhile.
            help.bar.close()
            return sendPhoto(help, '聊天页底部')
          }}
        />
      }
    />
  </div>
)

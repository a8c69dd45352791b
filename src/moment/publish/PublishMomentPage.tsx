/*
 * Draws the page for writing a moment: a bar to close or publish, a text field and the tray of
 * pictures. The components keep no state of their own; they read the signals of the controller and
 * hand its functions to the buttons. The close button calls the same `leave` as going back does.
 */
import type { Layer } from '../../core/layers'
import { screen } from '../../core/Slot'
import { tr } from '../../core/translations'
import { AttachmentTray } from '../../media/AttachmentTray'
import { AppButton, ImageButton } from '../../ui/AppButton'
import { AppNavBar } from '../../ui/AppNavBar'
import { TextArea } from '../../ui/input/TextArea'
import { LONGEST_MOMENT, PublishMomentController } from './PublishMomentController'

export default screen(
  (page: Layer) => new PublishMomentController(page),
  (moment) => <PublishMomentPage moment={moment} />,
)

const PublishMomentPage = ({ moment }: { moment: PublishMomentController }) => (
  <div class="flex h-full flex-col">
    <h1 class="sr-only">{tr('发布动态')}</h1>
    <AppNavBar
      leading={<ImageButton source="assets/icons/white_close.png" label={tr('关闭')} onTap={moment.leave} />}
      actions={<PublishButton moment={moment} />}
    />
    <div class="scroll-area flex min-h-0 flex-1 flex-col gap-20 px-20 pt-8 pb-32 *:shrink-0">
      <TextArea
        class="min-h-200 text-16"
        isGrowing
        value={moment.text}
        maxLength={LONGEST_MOMENT}
        placeholder={tr('记录下这个瞬间，你的心情和想法吧～')}
      />
      <AttachmentTray attachments={moment.pictures} />
    </div>
  </div>
)

/**
 * A null `submit` both dims the button and leaves it without a handler. The first character that
 * is not a space changes both.
 */
const PublishButton = ({ moment }: { moment: PublishMomentController }) => (
  <AppButton
    class={`mr-6 h-32 rounded-16 bg-accent px-16 text-14 font-semibold ${moment.submit.value ? '' : 'opacity-50'}`}
    onTap={moment.submit.value}
    takesOneTap
  >
    {tr('发布')}
  </AppButton>
)

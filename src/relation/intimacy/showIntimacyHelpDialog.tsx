import { find } from '../../core/services'
import { tr } from '../../core/translations'
import { ImageButton } from '../../ui/AppButton'
import { showDialog } from '../../ui/layers/open'
import { AppImage } from '../../ui/picture/AppImage'

/** Tells how people come closer. */
export const showIntimacyHelpDialog = () =>
  showDialog('intimacy_help_dialog', (dialog) => (
    <div class="flex flex-col items-center gap-20">
      <Rules />
      <ImageButton
        source="assets/icons/close_circular_translucent.png"
        imageSize={40}
        label={tr('关闭')}
        onTap={() => dialog.close()}
      />
    </div>
  ))

// A component of its own: the picture's address may come later.
const Rules = () => <AppImage source={find('BusinessConfigStore').intimacyRuleImg} width={263} fit="fit-width" />

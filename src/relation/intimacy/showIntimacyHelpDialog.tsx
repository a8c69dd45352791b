import { find } from '../../core/services'
import { showDialog } from '../../ui/layers/open'
import { WithClose } from '../../ui/layers/WithClose'
import { AppImage } from '../../ui/picture/AppImage'

/** Tells how people come closer. */
export const showIntimacyHelpDialog = () =>
  showDialog('intimacy_help_dialog', (dialog) => (
    <WithClose onClose={dialog.close}>
      <Rules />
    </WithClose>
  ))

// A component of its own: the picture's address may come later.
const Rules = () => <AppImage source={find('BusinessConfigStore').intimacyRuleImg} width={263} fit="fit-width" />

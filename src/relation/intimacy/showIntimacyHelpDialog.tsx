import { find } from '../../core/services'
import { tr } from '../../core/translations'
import { showDialog } from '../../ui/layers/open'
import { WithClose } from '../../ui/layers/WithClose'
import { AppImage } from '../../ui/picture/AppImage'

/** Explains how people reach higher intimacy levels. */
export const showIntimacyHelpDialog = () =>
  showDialog('intimacy_help_dialog', (dialog) => (
    <WithClose onClose={dialog.close}>
      <h2 class="sr-only">{tr('亲密规则')}</h2>
      <Rules />
    </WithClose>
  ))

// A component of its own: it is drawn again if the picture's address is loaded later.
const Rules = () => <AppImage source={find('BusinessConfigStore').intimacyRuleImg} width={263} fit="fit-width" />

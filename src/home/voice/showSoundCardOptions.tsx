/*
 * Opens a sheet with a single option, and leaves the deleting itself to the caller's function.
 */
import { tr } from '../../core/translations'
import { OptionsFrame } from '../../ui/layers/OptionsFrame'
import { showSheet } from '../../ui/layers/open'

/** Offers to delete the voice card. */
export const showSoundCardOptions = (remove: () => unknown) =>
  showSheet('/sound_card_option_alert', (sheet) => {
    const close = () => sheet.close()
    // Closes before removing, so the sheet does not wait for the outcome.
    const closeAndRemove = () => {
      close()
      remove()
    }
    return (
      <OptionsFrame
        options={[{ label: tr('删除声音名片'), onTap: closeAndRemove, look: 'text-danger' }]}
        onCancel={close}
      />
    )
  })

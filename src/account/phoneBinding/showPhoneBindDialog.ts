import { openDialog } from '../../ui/layers/open'

/** Takes number and code in one place. True: bound, and whoever asked goes on: creates the party room, say. */
export const showPhoneBindDialog = () =>
  openDialog<undefined, true>('phone_bind_dialog', () => import('./PhoneBindDialog'), undefined)

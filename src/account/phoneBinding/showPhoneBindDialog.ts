import { openDialog } from '../../ui/layers/open'

/** Binds a number in one dialog. Resolves to true once it is bound, so that the caller can go on. */
export const showPhoneBindDialog = () =>
  openDialog<undefined, true>('phone_bind_dialog', () => import('./PhoneBindDialog'), undefined)

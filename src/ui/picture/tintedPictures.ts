import { registerBundledPictures } from '../../core/assets'

/**
 * Icons that get a colour arrive with the code: of one that a cut has stopped, the browser shows nothing, and never asks for
 * it again.
 */
const pictures = import.meta.glob<string>(
  [
    '/public/assets/icons/{add,close_simple,nav_back,nav_push,party_state_arrow,random,sayhi_help,search}.svg',
    '/public/assets/images/wish/icon_add.svg',
  ],
  { query: '?inline', import: 'default', eager: true },
)

registerBundledPictures(pictures)

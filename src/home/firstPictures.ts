import { registerBundledPictures } from '../core/assets'

/** The pictures of the first page arrive with its code: each would be a request of its own. */
const pictures = import.meta.glob<string>(
  [
    '/public/assets/images/tab/*.svg',
    '/public/assets/images/home/{home_bg,balloon*,*_entrance,voice_test_tips}.svg',
    '/public/assets/icons/letter.svg',
  ],
  { query: '?inline', import: 'default', eager: true },
)

registerBundledPictures(pictures)

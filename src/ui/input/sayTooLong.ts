import { throttle } from '../../core/throttle'
import { tr } from '../../core/translations'
import { showToast } from '../toast'

/** Tells the person that what they typed or pasted has been cut. */
export const sayTooLong = () => throttle('input_overflow', 1000, () => showToast(tr('输入内容超长')))

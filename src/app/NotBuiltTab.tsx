/*
 * Shows a status text alone, without the frame of a page.
 */
import { plainScreen } from '../core/Slot'
import { tr } from '../core/translations'
import { StatusView } from '../ui/StatusView'

export default plainScreen(() => <StatusView kind="good" text={tr('敬请期待')} />)

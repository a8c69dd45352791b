import { plainScreen } from '../core/Slot'
import { tr } from '../core/translations'
import { StatusView } from './StatusView'

/** Stands in for every tab, and every part of a page, that is still to come. */
export default plainScreen(() => <StatusView kind="good" text={tr('敬请期待')} />)

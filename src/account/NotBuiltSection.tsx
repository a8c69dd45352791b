import { plainScreen } from '../core/Slot'
import { tr } from '../core/translations'
import { StatusView } from '../ui/StatusView'

/** Stands in for a section of a person's page that is still to come. */
export default plainScreen(() => (
  <div class="py-40">
    <StatusView kind="good" text={tr('敬请期待')} compact />
  </div>
))

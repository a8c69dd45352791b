import { plainScreen } from '../core/Slot'
import { tr } from '../core/translations'
import { Page } from '../ui/Page'
import { StatusView } from '../ui/StatusView'

/** Stands in for every page that is still to come. */
export default plainScreen(() => (
  <Page>
    <StatusView kind="good" text={tr('敬请期待')} />
  </Page>
))

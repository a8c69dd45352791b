import { flag, or, text } from '../../models/kinds'
import { tellInsets } from '../page/callPage'
import { type Action, action } from './action'

/** What steers the page itself. */
export const pageActions: Readonly<Record<string, Action>> = {
  setShowNavigationBar: action({ show: or(flag, true) }, (web, { show }, call) => {
    web.wantsBar.value = show
    tellInsets(call)
  }),
  setTitle: action({ title: text }, (web, { title }) => {
    web.title.value = title
  }),
  visit: action({ url: text, isAnswer: flag }, (web, { url, isAnswer }) => web.visit(url, { isAnswer })),
  goBack: (web) => web.goBack(),
  close: (web) => web.close(),
}

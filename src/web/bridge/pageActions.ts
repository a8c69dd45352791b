import { logDebug } from '../../core/log'
import { find } from '../../core/services'
import { flag, text, withDefault } from '../../models/fieldTypes'
import { showToast } from '../../ui/toast'
import { type Actions, action, TAG } from './action'

/** All that the terms may ask for, which lie beside uploads of people. Their links lead on as in any page. */
export const titleActions: Actions = {
  setShowNavigationBar: action({ show: withDefault(flag, true) }, (page, { show }) => {
    page.web.wantsBar.value = show
    page.tellInsets()
  }),
  setTitle: action({ title: text }, ({ web }, { title }) => {
    web.title.value = title
  }),
  visit: action({ url: text, isAnswer: flag }, ({ web }, { url, isAnswer }) => web.visit(url, { isAnswer })),
}

/** Lets a page change its title and bar, close itself, and show toasts and the loading overlay. */
export const pageActions: Actions = {
  ...titleActions,
  setStatusBarLight: action({ isLight: withDefault(flag, true) }, ({ web }, { isLight }) => {
    logDebug(`WebView设置状态栏: ${isLight ? 'light' : 'dark'}`, TAG)
    web.setStatusBarLight(isLight)
  }),
  goBack: ({ web }) => web.goBack(),
  close: ({ web }) => web.close(),

  toast: action({ message: text }, (_, { message }) => showToast(message)),
  console: action({ message: text }, (_, { message }) => logDebug(message, TAG)),
  showLoadingSync: action({ blockAction: withDefault(flag, true) }, (page, { blockAction }) => {
    logDebug(`显示加载中: ${blockAction}`, TAG)
    page.showLoading(blockAction)
  }),
  dismissLoading(page) {
    logDebug('隐藏加载中', TAG)
    page.hideLoading()
  },
  openDeepLink: action({ url: text }, (_, { url }) => {
    if (!url) return
    logDebug(`WebView收到链接跳转请求: ${url}`, TAG)
    find('JumpManager').handleLink(url)
  }),
}

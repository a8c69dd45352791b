/*
 * Draws one page for choosing, repeating and entering the password. The controller made for the
 * layer takes its kind from the route's path, and the page picks its texts and extras by that
 * kind. `CodeBoxes` shares the controller's `password` and is given `submitIfComplete`, which
 * moves on, asks the server or empties the boxes.
 */
import type { Layer } from '../../core/layers'
import { navigateTo } from '../../core/navigation'
import { screen } from '../../core/Slot'
import { type AppText, tr } from '../../core/translations'
import { AppButton } from '../../ui/AppButton'
import { CodeBoxes } from '../../ui/input/CodeBoxes'
import { Page } from '../../ui/Page'
import {
  PASSWORD_LENGTH,
  TeenagerModePasswordController,
  type TeenagerPasswordPageKind,
} from './TeenagerModePasswordController'

/** The page where the four digits of the child lock are typed. */
export default screen(
  (page: Layer) => new TeenagerModePasswordController(page),
  (lock) => <TeenagerPasswordPage lock={lock} />,
)

/**
 * Keyed by the kind, so a new kind without texts does not compile. The values are keys that go
 * through `tr` when the page is drawn.
 */
const TEXTS: Record<TeenagerPasswordPageKind, { title: AppText; hint: AppText }> = {
  create: { title: '设置密码', hint: '启动青少年模式，需先设置独立密码' },
  confirm: { title: '确认密码', hint: '启动青少年模式，需先设置独立密码' },
  close: { title: '青少年模式已开启', hint: '请输入监护密码' },
}

function TeenagerPasswordPage({ lock }: { lock: TeenagerModePasswordController }) {
  // A controller's kind does not change, so one lookup is enough: `/teenagerModeClose` gives
  // `close`, and with it the link for a forgotten password.
  const { title, hint } = TEXTS[lock.kind]
  return (
    <Page>
      <div class="flex flex-col items-start px-32 pt-24">
        <h2 class="text-32 font-semibold">{tr(title)}</h2>
        <p class="mt-12 mb-32 text-14 text-white/60">{tr(hint)}</p>
        <div class="mb-20 w-206">
          <CodeBoxes
            code={lock.password}
            length={PASSWORD_LENGTH}
            label={tr(title)}
            onComplete={lock.submitIfComplete}
          />
        </div>
        {lock.kind === 'confirm' && <p class="text-12 text-white/60">{tr('请牢记密码')}</p>}
        {lock.kind === 'close' && (
          <AppButton class="text-12 whitespace-pre text-white/60" onTap={() => navigateTo('/teenagerModeRetrievePwd')}>
            {tr('忘记了？')}
            <span class="text-accent">{tr('找回密码')}</span>
          </AppButton>
        )}
      </div>
    </Page>
  )
}

/*
 * Draws a web page below the app's bar, or a notice in its place when it failed, has no address or
 * leads away. The `WebPageController` holds all the state: the view reads its reactive values, and
 * taps call its methods, whose changes draw the view anew. The iframe belongs to the controller
 * too; the view only gives it a place in the document.
 */
import './webPage.css'
import { useLayoutEffect, useRef } from 'preact/hooks'
import type { Layer } from '../../core/layers'
import { screen } from '../../core/Slot'
import { tr } from '../../core/translations'
import type { WebFrame } from '../../platform/webFrame'
import { AppButton, ImageButton } from '../../ui/AppButton'
import { AppNavBar } from '../../ui/AppNavBar'
import { showDialog } from '../../ui/layers/open'
import { AppImage } from '../../ui/picture/AppImage'
import { failureKind, StatusView } from '../../ui/StatusView'
import { WebPageController } from './WebPageController'

export default screen(
  (page: Layer) => new WebPageController(page),
  (web) => <WebPage web={web} />,
)

function WebPage({ web }: { web: WebPageController }) {
  const state = web.state.value
  // The frame is drawn during `loading` as well, because an iframe loads only once it is in the
  // document.
  const frame = web.frame.value
  const host = web.foreignHost.value
  return (
    <div class="flex h-full flex-col">
      {web.hasBar.value && (
        <AppNavBar
          title={host === null ? web.title.value : <HostName host={host} />}
          onBack={web.goBack}
          actions={
            <ImageButton source="assets/icons/nav_more.png" label={tr('更多')} onTap={() => showWebMenu(web.reload)} />
          }
        />
      )}
      <div class="relative flex min-h-0 flex-1 flex-col">
        {state === 'failed' && <StatusView kind={failureKind(null)} onTap={web.reload} />}
        {state === 'noAddress' && <StatusView kind="empty" text={tr('页面不存在')} />}
        {state === 'leadsAway' && <LeadsAway web={web} />}
        {frame && state !== 'failed' && state !== 'leadsAway' && (
          <Frame frame={frame} title={host ?? web.title.value} />
        )}
        {state === 'loading' && <div class="web-progress" role="progressbar" aria-label={tr('加载中')} />}
      </div>
    </div>
  )
}

/**
 * Takes the frame's place. The button opens the last address in the controller's history, the page
 * that held the link, as the target itself isn't recorded there.
 */
const LeadsAway = ({ web }: { web: WebPageController }) => (
  <StatusView
    kind="empty"
    text={tr('这个页面要去别的网站')}
    action={
      <AppButton class="mt-8 h-40 rounded-20 bg-accent px-20 text-14 text-white" onTap={web.openInBrowser}>
        {tr('用浏览器打开')}
      </AppButton>
    }
  />
)

/** Its end stays in sight: anybody can call a host `lumiq.example.foe.example`. */
const HostName = ({ host }: { host: string }) => (
  <span class="block truncate [direction:rtl]">
    <bdi dir="ltr">{host}</bdi>
  </span>
)

// The iframe is put there once: moved within the document, it would load again.
function Frame({ frame, title }: { frame: WebFrame; title: string }) {
  // Preact knows this box as empty, so drawing again leaves the iframe inside it alone.
  const box = useRef<HTMLDivElement>(null)
  // Set at each drawing, so that the name assistive technology reads follows the page's title.
  frame.element.title = title
  // Runs only when the controller makes a new `WebFrame`, and removes the old iframe in the same
  // step. A mere change of title must not get here.
  useLayoutEffect(() => box.current!.replaceChildren(frame.element), [frame])
  return <div ref={box} class="web-frame" />
}

/**
 * `reload` makes a new frame for the same address instead of steering the old one, so it also
 * helps after a failure.
 */
const showWebMenu = (reload: () => void) =>
  showDialog(
    'web_menu',
    (menu) => (
      <AppButton
        class="mt-[calc(env(safe-area-inset-top)+48px)] mr-12 h-48 gap-8 self-start justify-self-end rounded-16 bg-[#282830] px-20 text-14"
        onTap={() => {
          menu.close()
          reload()
        }}
      >
        <AppImage source="assets/icons/refresh.png" width={20} height={20} />
        {tr('刷新')}
      </AppButton>
    ),
    { barrierOpacity: 0 },
  )

/*
 * Builds the dialog for a banned account: when the ban ends, the address to write to, and two
 * buttons. `showBanNotice` opens the layer and passes it on to `BannedDialog`, which closes itself
 * through it, while `noticeOf` puts the sentence together.
 */
import { formatEpochMillis } from '../../core/formatEpochMillis'
import type { Layer } from '../../core/layers'
import { tr } from '../../core/translations'
import { AppButton } from '../../ui/AppButton'
import { copyText } from '../../ui/copyText'
import { showDialog } from '../../ui/layers/open'
import { AppImage } from '../../ui/picture/AppImage'

/** Tells a banned person until when, and where to write. `bannedUntil` is negative for a ban without end. */
export const showBanNotice = (email: string, bannedUntil: number) =>
  showDialog<boolean>('banned_dialog', (dialog) => (
    <BannedDialog dialog={dialog} email={email} bannedUntil={bannedUntil} />
  ))

function noticeOf(bannedUntil: number) {
  // A negative number leaves `end` empty, and the `&&` below then adds nothing: -1 gives the first
  // sentence alone. Zero still counts as a date.
  const end = bannedUntil < 0 ? '' : formatEpochMillis(bannedUntil, tr('yyyy年MM月dd日 HH:mm:ss'))
  return tr('很抱歉，你的账号因违规已被限制登录') + (end && tr('，限制解除时间：') + end)
}

interface Props {
  dialog: Layer<undefined, boolean>
  email: string
  bannedUntil: number
}

const BannedDialog = ({ dialog, email, bannedUntil }: Props) => (
  <section class="relative mt-38 w-312 rounded-28 bg-sheet px-24 pt-56 pb-18">
    <AppImage source="assets/images/common/pumpkin_cry.png" height={92} class="absolute inset-x-0 -top-46 mx-auto" />
    <p class="text-16 leading-normal font-semibold">{noticeOf(bannedUntil)}</p>
    <p class="my-20 flex flex-wrap justify-between gap-x-12 gap-y-4 text-14">
      <span class="shrink-0 text-white/60">{tr('官方客服邮箱')}</span>
      <span class="max-w-full break-all select-text">{email}</span>
    </p>
    <div class="flex text-16">
      <AppButton class="h-42 flex-1 text-white/60" onTap={() => dialog.close(true)}>
        {tr('取消')}
      </AppButton>
      <AppButton
        class="h-42 flex-1 font-semibold text-accent"
        onTap={async () => {
          // Closing waits for the copying, so if `copyText` rejects, the dialog stays open with
          // the address still there to select by hand.
          await copyText(email)
          dialog.close()
        }}
      >
        {tr('复制邮箱')}
      </AppButton>
    </div>
  </section>
)

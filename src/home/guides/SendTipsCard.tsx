import type { ComponentChildren } from 'preact'
import { Controller } from '../../core/Controller'
import { Countdown } from '../../core/Countdown'
import type { Layer } from '../../core/layers'
import { type AppText, tr } from '../../core/translations'
import { AppButton } from '../../ui/AppButton'
import { AppImage } from '../../ui/picture/AppImage'

/** Advice on letters. Its button works only after `seconds`, so that there is time to read. */
export class SendTipsController extends Controller {
  readonly countdown = this.own(new Countdown())

  constructor(
    readonly dialog: Layer<undefined, boolean>,
    seconds: number,
  ) {
    super()
    this.countdown.start(seconds)
  }
}

export function SendTipsCard({ tips, label, onRead, children }: Props) {
  const { value: left } = tips.countdown.seconds
  const goOn = () => {
    onRead()
    tips.dialog.close(true)
  }
  return (
    <section class="flex w-scaled-335 flex-col gap-12 rounded-32 bg-[linear-gradient(#fff3dc,#fffaf3_30%,#fff)] px-20 pt-24 pb-20 text-[#3a2a3f]">
      <h2 class="flex items-center gap-8 text-18 font-semibold">
        <AppImage source="assets/images/home/balloon1.png" height={32} width={26} fit="contain" />
        {tr('对了，悄悄告诉你')}
      </h2>
      <p class="text-14 leading-normal">{tr('真诚有趣的内容，可以被更多人看到，也会有更多人回复哦~')}</p>
      <hr class="border-t-2 border-dotted border-[#e6cfb4]" />
      {children}
      <AppButton
        class={`mt-4 h-48 gap-8 rounded-24 px-16 bg-accent text-16 font-semibold text-white ${left > 0 ? 'opacity-50' : ''}`}
        onTap={left > 0 ? null : goOn}
      >
        {label}
        {left > 0 && <span class="font-number">{left}s</span>}
      </AppButton>
    </section>
  )
}

interface Props {
  tips: SendTipsController
  /** What the button says. */
  label: string
  /** Called when the button is tapped, before the dialog closes. */
  onRead: () => void
  children: ComponentChildren
}

/** A kind of letter that gets answers, or one that gets none. */
export const TopicTag = ({ isGood, children }: { isGood: boolean; children: AppText }) => (
  <span
    class={`grow rounded-12 px-8 py-4 text-center text-12 font-medium whitespace-nowrap ${isGood ? 'bg-[#e3f7e9] text-[#23864a]' : 'bg-[#ffe7e4] text-danger'}`}
  >
    {isGood ? '✓' : '✕'} {tr(children)}
  </span>
)

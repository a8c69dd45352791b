import { goBack } from '../../core/navigation'
import { trackEvent } from '../../core/tracking'
import { tr } from '../../core/translations'
import { AppButton } from '../../ui/AppButton'
import { showConfirmDialog } from '../../ui/layers/showConfirmDialog'
import { showBalloonSendPreTips } from '../guides/balloonSendTips'

const track = (choice: string) => trackEvent('hot_balloon_guide_window_click', { click_content: choice })

/** Asks whether a very short letter is to be sent all the same: few people would answer it. */
export async function confirmShortLetter(): Promise<boolean> {
  trackEvent('hot_balloon_guide_window_show')
  const readAdvice = () => {
    track('查看发布引导')
    goBack(false)
    void showBalloonSendPreTips()
  }
  // The main button leads back to the letter, and the other one sends it: `true`.
  const isMeant = await showConfirmDialog('balloon_send_less_dialog', {
    title: (
      <AppButton class="text-14 text-[#ffd24a]" onTap={readAdvice}>
        {tr('查看发布引导')} ›
      </AppButton>
    ),
    message: tr('发布的内容太简单，很容易石沉大海，建议再优化一下哦~'),
    cancelText: tr('仍然发送'),
    confirmText: tr('去优化'),
    onCancel: () => {
      track('仍然发送')
      return true
    },
    onConfirm: () => {
      track('去优化')
      return false
    },
  })
  return isMeant === true
}

/*
 * Asks for a phone number and passes it to the page that verifies it by code. The typed text lives
 * in the controller, where a computed value turns it into the next step or null. That one value
 * decides the look of the button, whether it can be tapped, and whether submitting the form does
 * something.
 */
import { Controller } from '../../core/Controller'
import type { Layer } from '../../core/layers'
import { navigateTo } from '../../core/navigation'
import { computed, reactive } from '../../core/reactive'
import { screen } from '../../core/Slot'
import { tr } from '../../core/translations'
import { ImageButton } from '../../ui/AppButton'
import { TextField } from '../../ui/input/TextField'
import { Page } from '../../ui/Page'
import { groupPhoneNumber, isCompletePhoneNumber, phoneDigits } from './phoneNumber'
import { routeTypeOf } from './VerifyCodeController'

class PhoneNumberController extends Controller {
  /**
   * The text as it stands in the field, which may be grouped for reading; `phoneDigits` is applied
   * before it leaves the page.
   */
  readonly phone = reactive('')
  /** Null until the number is complete. */
  readonly next = computed(() => (isCompletePhoneNumber(this.phone.value) ? this.openVerifyCode : null))

  constructor(private page: Layer) {
    super()
  }

  /**
   * This page gets the route type itself as its arguments, while the next one gets an object.
   * Opened from login there are no arguments, and `routeTypeOf` turns that into 'verify'; only
   * 'bind' stays 'bind'.
   */
  private openVerifyCode = () => {
    const routeType = routeTypeOf(this.page.arguments)
    void navigateTo('/verifyCode', { arguments: { phoneNumber: phoneDigits(this.phone.peek()), routeType } })
  }
}

export default screen(
  (page: Layer) => new PhoneNumberController(page),
  (phone) => <PhoneNumberPage phone={phone} />,
)

// Above the keyboard of a short phone everything moves together (`--air`), so that the button stays in sight.
function PhoneNumberPage({ phone }: { phone: PhoneNumberController }) {
  const next = phone.next.value
  // `--air` is a tenth of the container's height less 18px, kept between 8px and 32px: a height of
  // 400px gives 22px, 500px or more gives 32px, and 260px or less gives 8px.
  return (
    <Page>
      <form
        class="flex flex-1 flex-col px-32 pt-[calc(0.75*var(--air))] pb-safe [--air:clamp(8px,10cqh-18px,32px)]"
        onSubmit={(event) => {
          // The browser would otherwise send the form and load the page anew. With an incomplete
          // number the submit then does nothing.
          event.preventDefault()
          next?.()
        }}
      >
        <h2 class="text-[clamp(20px,8cqh,32px)] font-semibold">{tr('输入手机号码')}</h2>
        <div class="mt-(--air) flex h-64 items-center gap-12 rounded-28 bg-[#2a2a32] px-8 font-number text-16 font-semibold">
          <span class="grid h-48 place-items-center rounded-28 bg-white/20 px-16">+86</span>
          <TextField
            value={phone.phone}
            shape={groupPhoneNumber}
            placeholder={tr('请输入手机号')}
            inputMode="numeric"
            autocomplete="tel-national"
            class="flex-1 placeholder:text-white/30"
            autoFocus
          />
        </div>
        <div class="mt-auto flex justify-end pt-[calc(0.75*var(--air))]">
          <ImageButton
            source={next ? 'assets/icons/login_next_enable.png' : 'assets/icons/login_next_disable.png'}
            label={tr('下一步')}
            class="-mr-8"
            imageSize={80}
            onTap={next}
          />
        </div>
      </form>
    </Page>
  )
}

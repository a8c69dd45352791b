import type { ComponentChildren } from 'preact'
import { AppButton } from '../../ui/AppButton'
import { openPerson } from '../../ui/people/openPerson'

/** The dark box around the text of a row. */
export const ScreenRowBox = ({ class: look = '', children }: { class?: string; children: ComponentChildren }) => (
  <div class={`w-fit max-w-full rounded-16 bg-black/30 p-12 text-14 leading-[1.4] wrap-anywhere ${look}`}>
    {children}
  </div>
)

/** Somebody's name within a text. A tap opens their page, unless `onTap` says otherwise. */
export const NameSpan = ({
  user,
  onTap,
}: {
  user: { userId: number; nickname: string } | null
  onTap?: () => unknown
}) =>
  user && (
    <AppButton
      class="inline text-start text-[#9aa8cc] [--touch:28px]"
      onTap={onTap ?? (() => openPerson(user.userId, '语音房用户名点击'))}
    >
      {user.nickname}
    </AppButton>
  )

export const GoldSpan = ({ children }: { children: ComponentChildren }) => (
  <span class="text-[#ffdb94]">{children}</span>
)

import { tr } from '../../core/translations'
import { AppButton } from '../../ui/AppButton'
import { AppImage } from '../../ui/picture/AppImage'
import type { ChatPageController } from './ChatPageController'
import { chatFunctions } from './chatFunctions'

/** A row of `chatFunctions` above the input bar, while neither the keyboard nor a panel is open. */
export const ChatQuickBar = ({ chat }: { chat: ChatPageController }) =>
  chat.bar.open.value === 'none' ? (
    <div class="scroll-row flex shrink-0 gap-8 px-12 pt-8">
      {chatFunctions.map(
        ({ name, quickIcon, run }) =>
          quickIcon && (
            <AppButton
              key={name}
              class="h-28 gap-4 rounded-14 bg-white/10 px-10 text-12 text-white/80 [--touch:40px]"
              onTap={() => run(chat, '聊天页底部')}
            >
              <AppImage source={quickIcon} width={16} height={16} />
              {tr(name)}
            </AppButton>
          ),
      )}
    </div>
  ) : null

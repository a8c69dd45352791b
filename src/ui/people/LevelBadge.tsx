/*
 * Looks up the record of a level and draws its medal as a button that opens the levels page. Level
 * 0 shows the picture alone. Other levels have their number laid over it, in the colours of the
 * same record, or white with a black stroke where these cannot be read.
 */
import { cappedCount } from '../../core/cappedCount'
import { navigateTo } from '../../core/navigation'
import { find } from '../../core/services'
import { tr } from '../../core/translations'
import { AppButton } from '../AppButton'
import { parseHexColor } from '../parseHexColor'
import { AppImage } from '../picture/AppImage'
import { StrokedText } from '../StrokedText'

/** Somebody's level. Takes no space until the levels have loaded. */
export function LevelBadge({ level, height = 22 }: { level: number; height?: number }) {
  const info = find('LevelConfigService').findLevelInfo(level)
  if (!info) return null
  // Keeps the medal's place while it loads or when it fails. All measures follow the height: at 22
  // the box is 65 wide and the number begins at 45, at 20 they are about 59 and 41.
  const box = (
    <span class="block rounded-11 bg-white/30" style={{ width: `${(height * 65) / 22}px`, height: `${height}px` }} />
  )
  return (
    <AppButton class="[--touch:26px]" label={`${tr('等级')} ${info.level}`} onTap={openLevelsPage}>
      {info.level === 0 ? (
        <AppImage source={info.medalImg} width={(height * 24) / 11} height={height} />
      ) : (
        <>
          <AppImage source={info.medalImg} height={height} fit="contain" placeholder={box} errorView={box} />
          <span class="absolute" style={{ left: `${(height * 45) / 22}px` }}>
            <StrokedText
              class={`block font-number font-extrabold ${info.level > 99 ? 'text-8' : 'text-[0.6rem]'}`}
              text={cappedCount(info.level, 999)}
              color={colorOr(info.textColor, '#fff')}
              strokeColor={colorOr(info.borderColor, '#000')}
            />
          </span>
        </>
      )}
    </AppButton>
  )
}

const openLevelsPage = () => navigateTo('/web', { arguments: { url: '/levels', show_app_nav_bar: false } })

// Only a colour with its "#" counts here.
const colorOr = (text: string, none: string) => (text.startsWith('#') && parseHexColor(text)) || none

import { useEffect } from 'preact/hooks'
import { find } from '../../core/services'
import { trackEvent } from '../../core/tracking'
import { tr } from '../../core/translations'
import { ImageButton } from '../../ui/AppButton'
import { showLuckyTreeSheet } from './showLuckyTreeSheet'
import type { TreePlace } from './TreePlace'

export const isTreeShown = () => find('UserStore').mineConfig.value?.showLuckTree === 1

/** The tree at the side of a room. */
export const LuckyTreeRoomEntry = ({ place }: { place: TreePlace }) => (isTreeShown() ? <Entry place={place} /> : null)

function Entry({ place }: { place: TreePlace }) {
  useEffect(() => trackEvent('lucky_tree_entery_show', { enter_type: ROOM_SOURCE }), [])
  return (
    <ImageButton
      class="size-56"
      imageSize={56}
      source="assets/images/room/luck_tree/entrance.png"
      label={tr('幸运树')}
      onTap={() => showLuckyTreeSheet(place, ROOM_SOURCE)}
    />
  )
}

export const ROOM_SOURCE = '语音房浮窗'

/*
 * Lays out the crop screen: a bar with the finish button, the stage, and a row of shapes. It holds
 * no state of its own; taps go to the controller, and its signals decide which shape is marked and
 * whether finishing has a handler yet.
 */
import { screen } from '../../core/Slot'
import { type AppText, tr } from '../../core/translations'
import { AppButton } from '../../ui/AppButton'
import { AppNavBar } from '../../ui/AppNavBar'
import { CropController, type CropShape } from './CropController'
import { CropStage } from './CropStage'

export default screen(
  (page: CropController['page']) => new CropController(page),
  (crop) => <CropPage crop={crop} />,
)

/**
 * The names stay untranslated here, because `tr` is called only when the buttons are drawn.
 */
const SHAPES: [CropShape, AppText][] = [
  ['original', '原图'],
  ['square', '正方形'],
  ['fourToThree', '4:3'],
]

const CropPage = ({ crop }: { crop: CropController }) => (
  <div class="flex h-full flex-col">
    <AppNavBar
      title={tr('裁切')}
      actions={
        <AppButton class="h-40 px-10 text-16 font-medium text-accent disabled:opacity-50" onTap={crop.finish.value}>
          {tr('完成')}
        </AppButton>
      }
    />
    <CropStage crop={crop} />
    <footer class="grid grid-cols-3 pt-8 pb-safe text-14">
      {SHAPES.map(([shape, name]) => (
        <AppButton
          key={shape}
          class={`h-48 ${shape === crop.shape.value ? 'text-accent' : 'text-white/60'}`}
          onTap={() => crop.pickShape(shape)}
        >
          {tr(name)}
        </AppButton>
      ))}
    </footer>
  </div>
)

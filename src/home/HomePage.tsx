import { screen } from '../core/Slot'
import { tr } from '../core/translations'
import { AppImage } from '../ui/picture/AppImage'
import { BalloonSendGuide } from './guides/BalloonSendGuide'
import { BalloonTapHint } from './guides/BalloonTapHint'
import { HomeEntrances } from './HomeEntrances'
import { HomePageController } from './HomePageController'
import { Sky, tapSomeBalloon } from './sky/Sky'

export default screen(
  () => new HomePageController(),
  (home) => <HomePage home={home} />,
)

const HomePage = ({ home }: { home: HomePageController }) => {
  const endHint = (isNear: boolean) => {
    home.guides.endFirstBalloonGuide()
    if (isNear) tapSomeBalloon()
  }
  return (
    <div class="relative size-full overflow-hidden">
      <AppImage class="absolute inset-0 size-full" source="assets/images/home/home_bg.png" />
      <h1 class="absolute top-[calc(env(safe-area-inset-top)+14px)] left-20 text-24 font-bold">{tr('首页')}</h1>
      <Sky field={home.sky} onCatch={home.catchBalloon} />
      <Responses home={home} />
      <HomeEntrances />
      <BalloonSendGuide isGuiding={home.guides.hint.value === 'send'} onTap={home.onFlyBalloonClick} />
      {home.guides.hint.value === 'catch' && <BalloonTapHint onTap={endHint} />}
    </div>
  )
}

/** How much has come back today. */
const Responses = ({ home }: { home: HomePageController }) => (
  <p class="pointer-events-none absolute inset-x-0 bottom-112 text-center text-12 [text-shadow:0_1px_4px_#0008]">
    {tr('今日已有')}
    <span class="px-4 font-number font-semibold text-[#fef24e]">
      {home.config.balloonConfig.value?.replyNum ?? '...'}
    </span>
    {tr('次回应')}
  </p>
)

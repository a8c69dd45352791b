/*
 * Draws the home page: the sky of balloons with the buttons, hints and today's count of responses
 * above it. `HomePageController` owns the state; the view reads its signals and passes taps back
 * to it. One hint is shown at a time, because `guides.hint` holds a single value that each hint is
 * compared with.
 */
import './firstPictures'
import { screen } from '../core/Slot'
import { tr } from '../core/translations'
import { AppImage } from '../ui/picture/AppImage'
import { BalloonTapHint, isAtTapHint } from './guides/BalloonTapHint'
import { GuidedButton } from './guides/GuidedButton'
import { HomeEntrances } from './HomeEntrances'
import { HomePageController } from './HomePageController'
import { Sky, tapSomeBalloon } from './sky/Sky'

export default screen(
  () => new HomePageController(),
  (home) => <HomePage home={home} />,
)

const HomePage = ({ home }: { home: HomePageController }) => {
  const isFirstHint = home.guides.hint.value === 'catch'
  // During the first hint a tap that misses the balloons ends the guide wherever it lands. Near
  // the hint it also catches some balloon, so following the hint works without hitting one
  // exactly.
  const endFirstHint = (x: number, y: number) => {
    // Asked before the guide ends, while the hint still stands on the page.
    const isNear = isAtTapHint(x, y)
    home.guides.endFirstBalloonGuide()
    if (isNear) tapSomeBalloon()
  }
  // `testVoice` holds either the handler or null, so one value decides both whether the button is
  // there and what it does.
  return (
    <div class="relative isolate size-full overflow-hidden">
      <AppImage class="absolute inset-0 size-full" source="assets/images/home/home_bg.png" />
      <h1 class="pointer-events-none absolute top-[calc(env(safe-area-inset-top)+14px)] left-20 z-1 text-24 font-bold">
        {tr('首页')}
      </h1>
      <Sky field={home.sky} onCatch={home.catchBalloon} onMiss={isFirstHint ? endFirstHint : null} />
      <Responses home={home} />
      <HomeEntrances />
      {home.testVoice.value && (
        <GuidedButton
          picture="assets/images/home/voice_test_tips.png"
          label={tr('鉴定音色')}
          hint={home.guides.hint.value === 'voiceTest' && tr('测一测，听见更多声音')}
          side="left"
          onTap={home.testVoice.value}
        />
      )}
      <GuidedButton
        picture="assets/images/home/balloon_send_button.png"
        label={tr('写一封信')}
        hint={home.guides.hint.value === 'send' && tr('写给天空，等一个回应')}
        side="right"
        onTap={home.onFlyBalloonClick}
      />
      <BalloonTapHint isShown={isFirstHint} />
    </div>
  )
}

/** How much has come back today. */
const Responses = ({ home }: { home: HomePageController }) => (
  <p class="pointer-events-none absolute inset-x-0 bottom-116 text-center large:bottom-[calc(5.5rem+28px)] text-12 [text-shadow:0_1px_4px_#0008]">
    <AppImage class="mr-4 inline-block align-[-3px]" source="assets/icons/letter.png" width={16} height={16} />
    {tr('今日已有')}
    <span class="px-4 font-number font-semibold text-[#fef24e]">
      {home.config.balloonConfig.value?.replyNum ?? '...'}
    </span>
    {tr('次回应')}
  </p>
)

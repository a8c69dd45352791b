import { configuration } from './configuration'
import { feedback } from './feedback'
import { flyBanner } from './flyBanner'
import { roomGames } from './games/gamesModule'
import { gifts } from './gifts/gifts'
import { wishes } from './gifts/wishes'
import { kitchen } from './home/kitchen'
import { meet } from './home/meet'
import { ownVoices } from './home/ownVoice'
import { roomRecommendations } from './home/recommendRoom'
import { sky } from './home/sky'
import { closeness } from './intimacy/addIntimacy'
import { intimacy } from './intimacy/intimacyModule'
import { rings } from './intimacy/rings'
import { logs } from './logs'
import { luckyTree } from './luckyTree/luckyTree'
import { messages } from './messages/messagesModule'
import { checkIn } from './missions/checkIn'
import { missions } from './missions/missions'
import { moments } from './moments/moments'
import { newMoments } from './moments/newMoments'
import { appStore } from './money/appStore'
import { balanceHistory } from './money/balanceHistory'
import { firstOffer } from './money/firstOffer'
import { money } from './money/moveDiamonds'
import { orders } from './money/orders'
import { paymentPages } from './money/paymentPages'
import { vip } from './money/vip'
import { olderTexts } from './olderTexts'
import { outside } from './outsideServices'
import { activities } from './pages/activities'
import { certification } from './pages/certification'
import { rank } from './pages/rank'
import { voiceAssessment } from './pages/voiceAssessment'
import { account } from './people/account'
import { follows } from './people/followModule'
import { newcomers } from './people/newcomers'
import { people } from './people/people'
import { profile } from './people/profile'
import { soundCards } from './people/soundCards'
import { teenMode } from './people/teenMode'
import { residents } from './residents/clock'
import { rooms } from './rooms/rooms'
import type { CloudModule } from './server/http'
import { keptAnswers } from './server/onlyOnce'
import { storage } from './server/storage'
import { dressUp } from './shop/dressUp'
import { shop } from './shop/shop'

/** All modules of the cloud. A saved world stores these names, to know which ones have filled their tables. */
export const modules: Readonly<Record<string, CloudModule>> = {
  people,
  money,
  orders,
  vip,
  paymentPages,
  store: appStore,
  history: balanceHistory,
  closeness,
  account,
  certification,
  voiceAssessment,
  rank,
  activities,
  profile,
  relations: follows, // the name in saved worlds
  messages,
  newcomers,
  rooms,
  roomGames,
  residents,
  teenMode,
  letters: feedback, // the name in saved worlds
  ownVoices,
  soundCards,
  moments,
  gifts,
  wishes,
  rings,
  intimacy,
  firstOffer,
  missions,
  checkIn,
  dressUp,
  shop,
  luckyTree,
  configuration,
  storage,
  logs,
  banner: flyBanner,
  sky,
  meet,
  kitchen,
  recommend: roomRecommendations,
  answers: keptAnswers,
  outside,
  newMoments,
  olderTexts,
}

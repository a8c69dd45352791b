import { account } from './account'
import { banner } from './banner'
import { checkIn } from './checkIn'
import { configuration } from './configuration'
import { dressUp } from './dressUp'
import { roomGames } from './games/subject'
import { gifts } from './gifts/gifts'
import { wishes } from './gifts/wishes'
import { kitchen } from './home/kitchen'
import { meet } from './home/meet'
import { ownVoices } from './home/ownVoice'
import { recommend } from './home/recommend'
import { sky } from './home/sky'
import type { Subject } from './http'
import { closeness } from './intimacy/addIntimacy'
import { rings } from './intimacy/rings'
import { intimacy } from './intimacy/serveIntimacy'
import { letters } from './letters'
import { logs } from './logs'
import { luckyTree } from './luckyTree/luckyTree'
import { messages } from './messages/subject'
import { missions } from './missions'
import { moments } from './moments/moments'
import { firstOffer } from './money/firstOffer'
import { history } from './money/history'
import { money } from './money/moveDiamonds'
import { orders } from './money/orders'
import { payer } from './money/payer'
import { store } from './money/store'
import { vip } from './money/vip'
import { newcomers } from './newcomers'
import { answers } from './onlyOnce'
import { outside } from './outside'
import { activities } from './pages/activities'
import { certification } from './pages/certification'
import { rank } from './pages/rank'
import { voiceAssessment } from './pages/voiceAssessment'
import { people } from './people'
import { profile } from './profile'
import { residents } from './residents/clock'
import { rooms } from './rooms/rooms'
import { relations } from './serveRelations'
import { shop } from './shop'
import { soundCards } from './soundCards'
import { storage } from './storage'
import { teenMode } from './teenMode'

/** All that the cloud knows. A saved world remembers by these names which of them it holds. */
export const subjects: Readonly<Record<string, Subject>> = {
  people,
  money,
  orders,
  vip,
  payer,
  store,
  history,
  closeness,
  account,
  certification,
  voiceAssessment,
  rank,
  activities,
  profile,
  relations,
  messages,
  newcomers,
  rooms,
  roomGames,
  residents,
  teenMode,
  letters,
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
  banner,
  sky,
  meet,
  kitchen,
  recommend,
  answers,
  outside,
}

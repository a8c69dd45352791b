import { Controller } from '../../core/Controller'
import { LocalStore } from '../../core/LocalStore'
import { reactive } from '../../core/reactive'
import { find } from '../../core/services'
import { storedModel } from '../../core/storedModel'
import { upToDate } from '../../core/upToDate'
import { BalloonConfigModel } from '../../models/balloon'
import { SayHiKind } from '../../models/chatKinds'
import { isObject } from '../../models/fieldTypes'
import { today } from '../../platform/serverClock'
import { fetchBalloonConfig } from './balloonApi'

const dayNow = () => new Date(today()).toDateString()

/** Stored earlier today, if at all: a start shows it at once. */
const readToday = () =>
  LocalStore.get('balloon_config')?.day === dayNow() ? storedModel('balloon_config', BalloonConfigModel) : null

/** How many replies the day has brought, and what the next balloon costs. */
export class BalloonConfigStore extends Controller {
  /** Null until the server has told it today. */
  readonly balloonConfig = reactive(readToday())

  constructor() {
    super()
    this.own(
      find('ImMessageHub').register({
        cmds: ['accessory_text'],
        onNewMessage: (_, { data }) => {
          if (isObject(data) && data.type === SayHiKind.balloon) void this.refreshBalloonConfig()
        },
      }),
    )
  }

  readonly refreshBalloonConfig = this.own(
    upToDate(fetchBalloonConfig, {
      show: ({ data }) => {
        if (!data) return
        this.balloonConfig.value = data
        LocalStore.put('balloon_config', { ...data.toJson(), day: dayNow() })
      },
      isDaily: true,
    }),
  )

  /** Resolves after the first request, even if that has failed. */
  readonly loaded = this.refreshBalloonConfig()
}

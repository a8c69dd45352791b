import { Controller } from '../../core/Controller'
import { reactive } from '../../core/reactive'
import { find } from '../../core/services'
import { upToDate } from '../../core/upToDate'
import type { BalloonConfigModel } from '../../models/balloon'
import { SayHiKind } from '../../models/chatKinds'
import { isObject } from '../../models/kinds'
import { fetchBalloonConfig } from './balloonApi'

/** How many answers the day has brought, and what the next balloon costs. */
export class BalloonConfigStore extends Controller {
  /** Null until the server has told it. */
  readonly balloonConfig = reactive<BalloonConfigModel | null>(null)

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
    upToDate(async () => {
      const fresh = this.latest('config')
      const { data } = await fetchBalloonConfig()
      if (data && fresh()) this.balloonConfig.value = data
    }),
  )

  /** The first time that it was asked for; it settles without an answer too. */
  readonly loaded = this.refreshBalloonConfig()
}

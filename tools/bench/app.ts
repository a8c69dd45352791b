// The whole app, with its inside within reach of the measures.
import '../../src/app/main'
import { Controller } from '../../src/core/Controller'
import { layers } from '../../src/core/layers'
import { goBack, navigateTo } from '../../src/core/navigation'
import { UserInfoModel } from '../../src/models/user'

const inside = { Controller, layers, goBack, navigateTo, UserInfoModel }
export type Inside = typeof inside
Object.assign(globalThis, { inside })

// The whole app. What measures need of its inside is in `globalThis.inside`.
import { requestLogin } from '../../../src/account/accountApi'
import '../../../src/app/main'
import { Controller } from '../../../src/core/Controller'
import { layers } from '../../../src/core/layers'
import { goBack, navigateTo } from '../../../src/core/navigation'
import { find } from '../../../src/core/services'
import { atRest, goBackAtRest } from './atRest'
import { loadPart } from './loadPart'

void loadPart({ Controller, layers, goBack, navigateTo, find, requestLogin, atRest, goBackAtRest })

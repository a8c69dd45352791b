// The whole app, with its inside within reach of the measures.
import { requestLogin } from '../../src/account/accountApi'
import '../../src/app/main'
import { Controller } from '../../src/core/Controller'
import { layers } from '../../src/core/layers'
import { goBack, navigateTo } from '../../src/core/navigation'
import { find } from '../../src/core/services'
import { UserInfoModel } from '../../src/models/user'
import { fileMd5 } from '../../src/net/fileMd5'
import { uploadImageFile } from '../../src/net/uploads'
import { showFace } from './showFace'
import { showPictures } from './showPictures'

/**
 * What a measure may call in the page has to be listed here, as the modules of a bundle can't be
 * reached from outside.
 */
const inside = {
  Controller,
  layers,
  goBack,
  navigateTo,
  UserInfoModel,
  find,
  requestLogin,
  fileMd5,
  uploadImageFile,
  showFace,
  showPictures,
}
/**
 * Taken from the object itself, so a new entry needs no second declaration.
 */
export type Inside = typeof inside
// Runs after all imports, so the app's main module has been evaluated by then.
Object.assign(globalThis, { inside })

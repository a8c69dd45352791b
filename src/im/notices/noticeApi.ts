import { withDefault } from '../../models/Model'
import { NewcomerHiModel } from '../../models/newcomers'
import { AppRequest } from '../../net/AppRequest'

/** Thanks somebody for a like. `targetType` says what they liked. */
export const thankInteraction = (targetType: number, itemId: number, operatorId: number) =>
  AppRequest.post('/api/v1/interaction/thank', {
    data: { target_type: targetType, item_id: itemId, operator_id: operatorId },
    countsOnce: '道谢',
  })

/** The person's greeting for newcomers. With `audioStatus` 2 a server may leave out a voice that is not approved yet. */
export const fetchNewcomerHiConf = (audioStatus?: number) =>
  AppRequest.get('/api/v1/user/hello/conf/info', {
    queryParameters: { audio_status: audioStatus },
    as: withDefault(NewcomerHiModel, NewcomerHiModel.none),
  })

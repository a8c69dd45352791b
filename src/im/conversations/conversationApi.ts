import { batch } from '../../core/reactive'
import { find } from '../../core/services'
import type { FieldType } from '../../models/fieldTypes'
import { list, Model, map, text } from '../../models/Model'
import { UserInfoModel } from '../../models/user'
import { AppRequest } from '../../net/AppRequest'

/** Words for what somebody is to the person, such as a kind of relation. */
class ConversationLabel extends Model('ConversationLabel', { label: list(text) }) {}

/** The texts of `ChatEntryCard`. */
export class RecommendChatFloat extends Model('RecommendChatFloat', {
  avatars: list(text),
  title: text,
  sub_title: text,
}) {}

export async function fetchUsers(ids: readonly number[]) {
  const answer = await AppRequest.getList('/api/v1/user/batch_query', {
    queryParameters: { user_ids: ids.join(',') },
    as: UserInfoModel,
  })
  const { data, askedAt } = answer
  batch(() => data?.forEach((user) => void find('UserStore').takePerson({ data: user, askedAt })))
  return answer
}

const firstLabels: FieldType<ReadonlyMap<number, string>> = {
  none: new Map(),
  read: (json) =>
    new Map(
      Object.entries(map.read(json)).map(([id, labels]) => [
        Number(id),
        ConversationLabel.fromJson(labels).label[0] ?? '',
      ]),
    ),
}

/** The label of each person, by their id. */
export const fetchConversationLabels = (ids: readonly number[]) =>
  AppRequest.ask('/api/v1/relation/list', { data: { user_ids: ids }, as: firstLabels })

export const fetchChatEntry = () => AppRequest.get('/api/v1/room/recommend/chat_entry', { as: RecommendChatFloat })

/** Asks the server to send a balloon soon: whoever looks at their messages wants to chat. */
export const requestBalloonPush = () => AppRequest.post('/api/v1/balloon/push')

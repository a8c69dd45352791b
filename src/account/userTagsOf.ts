import { find } from '../core/services'
import type { UserInfoModel, UserTagModel } from '../models/user'

/** What somebody likes. Empty until the catalogue of tags has come. */
export function userTagsOf({ tags }: UserInfoModel): readonly UserTagModel[] {
  const all = find('UserStore').userTags.value ?? []
  return (tags ?? []).flatMap((id) => all.find((tag) => tag.id === id) ?? [])
}

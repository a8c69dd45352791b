import { find } from '../core/services'
import type { UserInfoModel, UserTagModel } from '../models/user'

/** The tags of interest that somebody chose. Empty until the list of all tags has loaded. */
export function userTagsOf({ tags }: UserInfoModel): readonly UserTagModel[] {
  const all = find('UserStore').userTags.value ?? []
  return (tags ?? []).flatMap((id) => all.find((tag) => tag.id === id) ?? [])
}

/*
 * Turns the typed text into one lookup by public ID and keeps its outcome in `found`, which the
 * page draws. A search goes from 'idle' through 'loading' to 'done', and a refused answer also
 * ends in 'done', so the page has to look into it. Opening what was found closes the search page
 * first.
 */
import { Controller } from '../../core/Controller'
import type { Layer } from '../../core/layers'
import { reactive } from '../../core/reactive'
import { find } from '../../core/services'
import { tr } from '../../core/translations'
import type { SearchModel } from '../../models/meet'
import type { RoomInfo } from '../../models/room'
import type { UserInfoModel } from '../../models/user'
import type { ApiResponse } from '../../net/ApiResponse'
import { openPerson } from '../../ui/people/openPerson'
import { showToast } from '../../ui/toast'
import { fetchPublicInfo } from './meetApi'

type Found = { at: 'idle' } | { at: 'loading' } | { at: 'done'; answer: ApiResponse<SearchModel> | null }

/** Finds a person or a room by the number that they show. */
export class SearchController extends Controller {
  readonly text = reactive('')
  readonly found = reactive<Found>({ at: 'idle' })

  constructor(private page: Layer) {
    super()
  }

  /**
   * `latest` is called before the check for empty text, so emptying the field and searching also
   * outdates a lookup still under way. Malformed text such as "12a" returns earlier and leaves a
   * running lookup and its result alone.
   */
  searchByPublicId = async () => {
    const id = this.text.peek().trim()
    if (id && !/^\d+$/.test(id)) return showToast(tr('请输入正确的ID'))
    const fresh = this.latest('search')
    if (!id) {
      if (this.found.peek().at !== 'idle') this.found.value = { at: 'done', answer: null }
      return
    }
    this.found.value = { at: 'loading' }
    const answer = await fetchPublicInfo(id)
    if (fresh()) this.found.value = { at: 'done', answer }
  }

  cancel = () => this.page.close()

  // The search closes first, so that "back" does not return to it.
  openUser = ({ userId }: UserInfoModel) => {
    this.page.close()
    openPerson(userId, '搜索id')
  }
  enterRoom = (room: RoomInfo) => {
    this.page.close()
    find('RoomManager').enterRoom(room.roomId, '搜索', {}, room)
  }
}

/*
 * Binds a controller to the page and draws its list. The controller picks the title, the words for
 * an empty list and the label of the remove button according to the type of list, so the same view
 * serves all three. A tap on a row's button hands the user to `removeUser`, which asks before it
 * removes.
 */
import { screen } from '../../core/Slot'
import { tr } from '../../core/translations'
import { ImageButton } from '../../ui/AppButton'
import { PagedListView } from '../../ui/list/PagedListView'
import { Page } from '../../ui/Page'
import { UserAvatar } from '../../ui/people/UserAvatar'
import { StatusView } from '../../ui/StatusView'
import { type ManageUsersLayer, ManageUsersListController } from './ManageUsersListController'

export default screen(
  (page: ManageUsersLayer) => new ManageUsersListController(page),
  (list) => <ManageUsersListPage list={list} />,
)

/**
 * `removeUser` can be taken out of the controller like this because it is an arrow function and
 * keeps its `this`. The `rowHeight` of 72 repeats the row's own `h-72`; change both together.
 */
const ManageUsersListPage = ({ list: { users, texts, removeUser } }: { list: ManageUsersListController }) => (
  <Page title={tr(texts.title)}>
    <PagedListView
      list={users}
      row={(user) => (
        <div class="flex h-72 items-center gap-12 px-20">
          <UserAvatar user={user} size={48} />
          <span dir="auto" class="min-w-0 flex-1 truncate text-16 font-semibold">
            {user.nickname}
          </span>
          <ImageButton
            class="size-44"
            source="assets/icons/remove_circle.png"
            label={tr(texts.yes)}
            onTap={() => removeUser(user)}
          />
        </div>
      )}
      rowHeight={72}
      empty={<StatusView kind={texts.emptyKind} text={tr(texts.empty)} />}
    />
  </Page>
)

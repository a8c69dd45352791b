/*
 * Lays out the detail page around a controller made for its layer. The middle is chosen in a fixed
 * order: a failure comes first, then a loading view while there is a comment list but no moment,
 * then the text with its comments. Without a list, as after a link with no number, the view for
 * empty is left. The header stands above this choice in every case, while the bar at the bottom
 * waits for the moment.
 */
import type { Layer } from '../../core/layers'
import { screen } from '../../core/Slot'
import { tr } from '../../core/translations'
import { AppButton } from '../../ui/AppButton'
import { AppRefreshView } from '../../ui/list/AppRefreshView'
import { PagedListSection } from '../../ui/list/PagedListView'
import { AppImage } from '../../ui/picture/AppImage'
import { failureKind, StatusView } from '../../ui/StatusView'
import { CommentButton } from '../card/CommentButton'
import { LikeButton } from '../card/LikeButton'
import type { CommentList } from './CommentList'
import { CommentRow } from './CommentRow'
import { idOfRow } from './commentRows'
import { MomentBody } from './MomentBody'
import { MomentDetailController } from './MomentDetailController'
import { MomentHeader } from './MomentHeader'
import { MoreRepliesRow } from './MoreRepliesRow'

/**
 * The component is wrapped in an arrow because its `const` is declared below: named directly, it
 * would be read before it is set and throw while the module loads.
 */
export default screen(
  (page: Layer) => new MomentDetailController(page),
  (detail) => <MomentDetailPage detail={detail} />,
)

const MomentDetailPage = ({ detail }: { detail: MomentDetailController }) => {
  // `comments` is read through a getter on a reactive value, so a switch of the order brings the
  // new list in here.
  const { comments, failure, moment } = detail
  return (
    <div class="flex h-full flex-col">
      <AppRefreshView onRefresh={detail.refresh}>
        <MomentHeader detail={detail} />
        {failure.value ? (
          <StatusView kind={failureKind(failure.value)} text={failure.value.errorMessage} onTap={detail.load} />
        ) : comments && !moment.value ? (
          <StatusView kind="loading" />
        ) : comments ? (
          <>
            <MomentBody detail={detail} />
            <Comments detail={detail} comments={comments} />
          </>
        ) : (
          <StatusView kind="empty" />
        )}
      </AppRefreshView>
      <BottomBar detail={detail} />
    </div>
  )
}

/**
 * A row without a comment is the button that unfolds its thread. As `rowsOf` builds them, a
 * comment with 5 replies of which 3 are shown takes five rows: itself, the three and the button.
 */
const Comments = ({ detail, comments }: { detail: MomentDetailController; comments: CommentList }) => (
  <>
    <div class="mx-20 my-16 h-px shrink-0 bg-white/8" />
    <header class="flex h-32 shrink-0 items-center px-20 text-14">
      <h2 class="mr-auto font-semibold">
        {tr('全部评论')} <CommentCount detail={detail} />
      </h2>
      <AppButton class="h-32 gap-4 text-12 text-white/60" onTap={detail.toggleCommentOrder}>
        <AppImage source="assets/icons/sort.png" width={16} height={16} />
        {comments.isNewestFirst ? tr('最新') : tr('最早')}
      </AppButton>
    </header>
    <PagedListSection
      list={comments}
      items={comments.rows.value}
      idOf={idOfRow}
      row={({ comment, thread }) =>
        comment ? (
          <CommentRow detail={detail} written={{ comment, thread }} />
        ) : (
          <MoreRepliesRow thread={thread} onTap={() => comments.unfold(thread)} />
        )
      }
      rowHeight={84}
      gap={16}
      class="pb-32"
      empty={<StatusView kind="empty" text={tr('沙发空位 ing～')} />}
      endText={tr('•͈ᴗ⁃͈ 没有更多了 •͈ᴗ⁃͈')}
    />
  </>
)

/**
 * Reads the count in a component of its own, which keeps that read out of the one that draws the
 * list.
 */
const CommentCount = ({ detail }: { detail: MomentDetailController }) => (
  <span class="font-number">{detail.commentCount.value}</span>
)

function BottomBar({ detail }: { detail: MomentDetailController }) {
  const { value: moment } = detail.moment
  // The like and comment buttons need the record, so there is no bar before it has loaded.
  if (!moment) return null
  return (
    <footer class="flex shrink-0 items-center gap-16 px-20 pt-8 pb-safe">
      <AppButton
        class="h-48 min-w-0 flex-1 justify-start rounded-24 bg-field px-20 text-14 text-muted"
        onTap={detail.writeComment}
      >
        {tr('说点什么...')}
      </AppButton>
      <LikeButton moment={moment} />
      <CommentButton moment={moment} onTap={detail.writeComment} />
    </footer>
  )
}

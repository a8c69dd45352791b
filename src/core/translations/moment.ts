/*
 * Supplies the English and Japanese wording for the feed, for writing a post and for its comments,
 * keyed by the Chinese text. Most pairs are written out, while the twelve month names are built
 * from a list when the module loads. All of them end up in one object that is spread into
 * `translationTable`.
 */
import type { Translations } from '.'

/**
 * The order matters: the position plus one is the number of the month.
 */
const MONTHS = ['Jan', 'Feb', 'Mar', 'Apr', 'May', 'Jun', 'Jul', 'Aug', 'Sep', 'Oct', 'Nov', 'Dec']

/**
 * The spread at the end makes the keys 01月 to 12月. For Mar, `at` is 2, which gives the key 03月
 * with the pair Mar and 3月: padded in the key, unpadded in Japanese. 回复 and the same text with a
 * space behind it are two entries, one for the action and one that leads in a name, so the space
 * must not be trimmed.
 */
export const moment = {
  推荐: ['Recommend', 'おすすめ'],
  最新: ['Latest', '最新'],
  最早: ['Oldest', '古い順'],
  互动消息: ['Activity', 'リアクション'],
  '•͈ᴗ⁃͈ 暂时没有更多了 •͈ᴗ⁃͈': ['•͈ᴗ⁃͈ That’s all for now •͈ᴗ⁃͈', '•͈ᴗ⁃͈ 今はここまで •͈ᴗ⁃͈'],
  '•͈ᴗ⁃͈ 没有更多了 •͈ᴗ⁃͈': ['•͈ᴗ⁃͈ That’s all •͈ᴗ⁃͈', '•͈ᴗ⁃͈ ここまでです •͈ᴗ⁃͈'],
  没有更多数据了: ['That’s all', 'ここまでです'],
  你的关注列表空荡荡的: ['You don’t follow anyone yet', 'まだ誰もフォローしていません'],
  '去推荐里关注些你感兴趣的人吧~': [
    'Find people you like under “Recommend”',
    '「おすすめ」で気になる人を見つけましょう',
  ],
  去推荐看看: ['Take a look', 'おすすめを見る'],

  嗨: ['Hi', 'やあ'],
  好友: ['Friend', '友だち'],
  展开: ['More', 'もっと見る'],
  查看图片: ['View picture', '写真を見る'],
  赞: ['Like', 'いいね'],
  取消赞: ['Unlike', 'いいねを取り消す'],
  点赞失败: ['Couldn’t like this', 'いいねできませんでした'],
  关注成功: ['Following', 'フォローしました'],
  关注失败: ['Couldn’t follow', 'フォローできませんでした'],
  删除成功: ['Deleted', '削除しました'],
  删除失败: ['Couldn’t delete', '削除できませんでした'],

  发布动态: ['Post a moment', '投稿する'],
  发布: ['Post', '投稿'],
  '发布失败：': ['Couldn’t post: ', '投稿できませんでした：'],
  发布成功: ['Posted', '投稿しました'],
  '记录下这个瞬间，你的心情和想法吧～': [
    'Capture this moment, your mood and thoughts',
    '今の気持ちや思いを残しましょう',
  ],
  '确定放弃发布吗？': ['Discard this post?', '書いた内容を破棄しますか？'],
  '发个动态，新的缘分立即开始': ['Post a moment and meet someone new', '投稿して、新しい出会いを始めましょう'],

  动态已经被删除: ['This moment has been deleted', 'この投稿は削除されました'],
  全部评论: ['Comments', 'コメント'],
  评论: ['Comment', 'コメント'],
  '沙发空位 ing～': ['Be the first to comment', '最初のコメントを書きましょう'],
  '说点什么...': ['Say something…', 'コメントを書く…'],
  回复: ['Reply', '返信'],
  '回复 ': ['Replying to ', '返信先：'],
  已回复: ['Sent', '送信しました'],
  提交成功: ['Sent', '送信しました'],
  输入内容超长: ['That’s too long', '文字数が多すぎます'],
  展开更多回复: ['Show more replies', '返信をもっと見る'],
  我: ['Me', '自分'],
  作者: ['Author', '投稿者'],
  该内容疑似违规暂不可见: ['Hidden: this may break the rules', '規約違反の疑いがあるため、表示できません'],
  '确定要删除这条回复吗？': ['Delete this reply?', 'この返信を削除しますか？'],
  '删除评论后，评论下所有的回复都会被删除。': [
    'All replies to this comment will be deleted too.',
    'コメントを削除すると、返信もすべて削除されます。',
  ],

  '%年': ['%', '%年'],
  ...Object.fromEntries(
    MONTHS.map((name, at) => [`${String(at + 1).padStart(2, '0')}月`, [name, `${at + 1}月`] as const]),
  ),
} satisfies Translations

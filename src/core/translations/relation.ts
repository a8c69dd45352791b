/*
 * Words following and blocking people in English and Japanese.
 */
import type { Translations } from '.'

/**
 * With this annotation the type is plain `Translations`, so it does not list the exact keys.
 */
export const relation: Translations = {
  关注: ['Follow', 'フォロー'],
  已关注: ['Following', 'フォロー中'],
  黑名单: ['Blocked people', 'ブロックリスト'],
  取消拉黑: ['Unblock', 'ブロック解除'],
  '你原谅Ta啦？': ['Forgive them?', '許してあげますか？'],
  原谅Ta: ['Forgive', '許す'],
  还没有: ['Not yet', 'まだダメ'],
  '真不错，还没有坏人被关进来呢～': [
    'Lovely! No villains locked up in here yet~',
    '平和ですね。まだ誰も閉じ込められていません～',
  ],
  '•͈ᴗ⁃͈ 暂时没有更多坏人了 •͈ᴗ⁃͈': ['•͈ᴗ⁃͈ No more villains for now •͈ᴗ⁃͈', '•͈ᴗ⁃͈ 悪い人は今のところこれで全員です •͈ᴗ⁃͈'],
}

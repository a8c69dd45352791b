export const luckyTreeTexts: Record<string, readonly [en: string, ja: string]> = {
  幸运: ['Lucky', 'ラッキー'],
  幸运树: ['Lucky Tree', '幸運の木'],
  金苹果: ['Golden apple', '金のリンゴ'],
  幸运宝箱: ['Lucky chest', '幸運の宝箱'],
  水晶: ['Crystal', '水晶'],
  幸运树水滴: ['Water for the Lucky Tree', '幸運の木の水'],
  水晶不足: ['Not enough crystals', '水晶が足りません'],
  '肥料不足，先去获取水滴吧': ['No packs left. Get some water first', '肥料が足りません。まず水を手に入れましょう'],
}

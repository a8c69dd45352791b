import { tr } from '../core/translations'
import { AppImage } from './picture/AppImage'

/** Stands before a number of diamonds. Whoever hears the number hears of what. */
export const Diamond = ({ size, source = 'assets/icons/diamond.png' }: { size: number; source?: string }) => (
  <AppImage source={source} width={size} height={size} alt={tr('钻石')} />
)

/*
 * Draws gender and age as one small tag: 1 gives the male icon, word and colours, any other number
 * the female ones. Without a birthday `calculateAge` gets 0.
 */
import { calculateAge } from '../../core/calculateAge'
import { tr } from '../../core/translations'
import { IconTextTag } from './IconTextTag'

interface Props {
  gender: number
  /** With it the tag tells the age. */
  birthday?: number
}

export const GenderAgeTag = ({ gender, birthday }: Props) => (
  <IconTextTag
    icon={gender === 1 ? 'assets/icons/tag_male.png' : 'assets/icons/tag_female.png'}
    alt={tr(gender === 1 ? '男生' : '女生')}
    text={calculateAge(birthday ?? 0)}
    class={gender === 1 ? 'bg-male/10 text-male' : 'bg-female/10 text-female'}
  />
)

import { DressBubbleConfigModel, DressBubbleModel } from '../../src/models/dress'
import { listById } from '../listById'
import { type CloudText, trForAll } from '../texts'
import { gradient, spark, svg } from './svg'

/** "2-left": a bubble with its tail on the left; "2-left-end": what sits in its corner across. */
export function paintBubble(name: string): string | null {
  const [id, side, corner] = name.split('-')
  const look = looks[Number(id)]
  if (!look) return null
  const isMirrored = side === 'right'
  if (!corner) return draw(body(look), WIDTH, HEIGHT, isMirrored)
  const ornament = corner === 'start' ? look.start : look.end
  return ornament ? draw(ornament, 18, 18, isMirrored) : null
}

const WIDTH = 60
const HEIGHT = 50
/** Drawn for the densest screens. */
const SCALE = 3
/** The part that is stretched to the size of the text. The corners and the tail lie outside it. */
const MIDDLE = { x: 25, y: 22, width: 10, height: 6 }

/** How a bubble looks. */
interface Look {
  name: CloudText
  colors: readonly string[]
  edge: string
  text: string
  /** Small pictures for the corner above the tail's end, and for the one across. */
  start?: string
  end?: string
}

/** By id. */
const looks: Readonly<Record<number, Look>> = {
  1: {
    name: '蜜桃',
    colors: ['#FFE3EC', '#FFC2D6'],
    edge: '#FF8FB6',
    text: '#7A1E45',
    end: '<path d="M9 15C2 12 2 4 9 5c7-1 7 7 0 10z" fill="#FF8FB6"/><path d="M9 5q0-4 5-4 0 4-5 4z" fill="#7BC86C"/>',
  },
  2: {
    name: '星夜',
    colors: ['#4B3B9C', '#241C57'],
    edge: '#9C8CFF',
    text: '#FFFFFF',
    start: spark(8, 11, 3, '#FFE9A8'),
    end: spark(11, 7, 6, '#FFE08A') + spark(3, 13, 2.6, '#FFF3C4'),
  },
  3: {
    name: '柠檬',
    colors: ['#FFF7C2', '#FFE36B'],
    edge: '#F2B705',
    text: '#5A4300',
    end: '<circle cx="10" cy="8" r="7" fill="#F2B705"/><circle cx="10" cy="8" r="5.7" fill="#FFFBE0"/><path d="M10 2.8v10.4M5.5 5.4l9 5.2M14.5 5.4l-9 5.2" stroke="#F2B705"/>',
  },
  4: {
    name: '薄荷',
    colors: ['#D8FFF0', '#9CEFD2'],
    edge: '#35C99A',
    text: '#0B4B39',
    start: '<path d="M3 12q1-8 10-9 1 8-10 9z" fill="#35C99A"/>',
    end: '<path d="M4 4q9-4 12 5-9 3-12-5z" fill="#35C99A"/><path d="M6 5q5 1 8 3.5" fill="none" stroke="#D8FFF0" stroke-width=".8"/>',
  },
}

const draw = (content: string, width: number, height: number, isMirrored: boolean) =>
  svg(width, height, isMirrored ? `<g transform="matrix(-1 0 0 1 ${width} 0)">${content}</g>` : content, SCALE)

const body = ({ colors, edge }: Look) =>
  `${gradient('a', colors)}<path d="M22 5h16a16 16 0 0 1 16 16v8a16 16 0 0 1-16 16H20C14 45 9 47 2 46c4-3 4-8 4-13V21A16 16 0 0 1 22 5z" fill="url(#a)" stroke="${edge}" stroke-width="1.5"/>`

const ofSide = (id: number, look: Look, side: 'left' | 'right') => {
  const piece = (corner: string) => `cloud:/pictures/bubble/${id}-${side}${corner}.svg`
  return [piece(''), look.start && piece('-start'), look.end && piece('-end')]
}

/** The chat bubbles that people can have. Their measures are in pixels of the pictures. */
export const chatBubbles = listById(looks, (id, look) => {
  const [leftImg, leftStartTopImg, leftEndTopImg] = ofSide(id, look, 'left')
  const [rightImg, rightStartTopImg, rightEndTopImg] = ofSide(id, look, 'right')
  const extraInfo = DressBubbleConfigModel.of({
    leftImg,
    leftStartTopImg,
    leftEndTopImg,
    rightImg,
    rightStartTopImg,
    rightEndTopImg,
    fontColor: look.text,
    paddingTop: MIDDLE.y * SCALE,
    paddingLeft: MIDDLE.x * SCALE,
    paddingRight: (WIDTH - MIDDLE.x - MIDDLE.width) * SCALE,
    paddingBottom: (HEIGHT - MIDDLE.y - MIDDLE.height) * SCALE,
    centerWidth: MIDDLE.width * SCALE,
    centerHeight: MIDDLE.height * SCALE,
  })
  return DressBubbleModel.of({ id, name: trForAll(look.name), icon: leftImg, extraInfo })
})

import { showGame } from '../page/showGame'
import { Board, Mark } from './Board'
import style from './board.css?inline'

showGame({ Board, Mark, style })

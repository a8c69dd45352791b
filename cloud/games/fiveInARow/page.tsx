/*
 * Hands the board, mark, hint and styles to the shared game page.
 */
import { showGame } from '../page/showGame'
import { Board, hintFor, Mark } from './Board'
import style from './board.css?inline'

showGame({ Board, Mark, hint: hintFor, style })

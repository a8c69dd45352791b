/*
 * Brings the app's styles and the part that the address names.
 */
import '../../../src/ui/theme.css'
import { loadPart } from './loadPart'

void loadPart()

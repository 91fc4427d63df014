/*
 * Clears the kept state first, then seeds the mails.
 */
import { seedMails } from '../data/mails';
import { clearState } from './state';

export function resetPlatform() {
  clearState();
  seedMails();
}

export { openAccountLink } from './open-account-link';

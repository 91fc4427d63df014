/** Stands wherever a person has no picture. */
export const defaultAvatar = 'assets/images/default-avatar.svg';

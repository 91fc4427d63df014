/** Nobody reads what is said to a change that went well, and not every yes is JSON. */
export const done = 'OK';

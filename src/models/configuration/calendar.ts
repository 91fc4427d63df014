/**
 * Tells calendars apart by kind: one service, three feed formats and a custom kind.
 */
export enum CalendarTypes {
  GOOGLE = 'GOOGLE',
  XML = 'XML',
  ICS = 'ICS',
  RSS = 'RSS',
  CUSTOM = 'CUSTOM',
}

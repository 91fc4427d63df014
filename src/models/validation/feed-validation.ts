/**
 * Names the modules that take feeds and the feed formats.
 */
export enum ValidationModule {
  News = 'news',
  Calendar = 'calendar',
}

export enum ValidationType {
  RSS = 'rss',
  ICS = 'ics',
  XML = 'xml',
  Google = 'google',
}

/**
 * String values for a news item's status and its feed kind.
 */
export enum NewsStatus {
  Published = 'Published',
}

export enum NewsRssFeedType {
  Classic = 'CLASSIC',
  RssApp = 'RSS_APP',
}

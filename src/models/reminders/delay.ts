export enum DelayTimeType {
  MINUTE = 'MINUTE',
  HOUR = 'HOUR',
  DAY = 'DAY',
  WEEK = 'WEEK',
  MONTH = 'MONTH',
}

export enum DelayTimeKey {
  MINUTE_5 = 'MINUTE_5',
  MINUTE_10 = 'MINUTE_10',
  MINUTE_15 = 'MINUTE_15',
  MINUTE_30 = 'MINUTE_30',
  DAY_1 = 'DAY_1',
  WEEK_1 = 'WEEK_1',
  MONTH_1 = 'MONTH_1',
}

/** Seconds before paid parking runs out, in the order they are offered. */
export const ParkingExpirationDelayTime = {
  [DelayTimeKey.MINUTE_5]: 300,
  [DelayTimeKey.MINUTE_10]: 600,
  [DelayTimeKey.MINUTE_15]: 900,
  [DelayTimeKey.MINUTE_30]: 1800,
} as const satisfies Partial<Record<DelayTimeKey, number>>;

/** Seconds before a card runs out, in the order they are offered. */
export const CardExpirationDelayTime = {
  [DelayTimeKey.DAY_1]: 86400,
  [DelayTimeKey.WEEK_1]: 604800,
  // 300 days, not 30: stored preferences hold this amount and are matched against it.
  [DelayTimeKey.MONTH_1]: 25920000,
} as const satisfies Partial<Record<DelayTimeKey, number>>;

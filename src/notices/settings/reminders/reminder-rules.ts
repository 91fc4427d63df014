import {
  CardExpirationDelayTime,
  type DelayTimeKey,
  ParkingExpirationDelayTime,
  type ReminderPreference,
  ReminderType,
  type UserProfile,
} from '@models';

const delays: Partial<Record<ReminderType, Partial<Record<DelayTimeKey, number>>>> = {
  [ReminderType.PARKING_EXPIRATION]: ParkingExpirationDelayTime,
  [ReminderType.CARD_EXPIRATION]: CardExpirationDelayTime,
};

/** The delays offered for a kind of reminder: their names and seconds, in order. */
export const delaysOf = (type: ReminderType): [name: string, seconds: number][] =>
  Object.entries(delays[type] ?? {});

/** The reminder as it is stored; without one the shortest delay and no channel. */
export const reminderOf = (profile: UserProfile, type: ReminderType): ReminderPreference =>
  profile.preferences?.reminders?.find((reminder) => reminder.type === type) ?? {
    delayAmount: delaysOf(type)[0]?.[1] ?? 0,
    channels: [],
    type,
  };

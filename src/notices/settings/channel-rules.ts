import { Icon, NotificationChannel, type UserProfile } from '@models';

export const channelIcons: Partial<Record<string, Icon>> = {
  [NotificationChannel.EMAIL]: Icon.ENVELOPE,
  [NotificationChannel.SMS]: Icon.PHONE_ALERTS,
  [NotificationChannel.VOICE]: Icon.AUDIO_FILE_VOLUME,
  [NotificationChannel.PUSH]: Icon.NOTIFICATIONS,
};

/** Whether the citizen can be reached on a channel; for push messages only the phone itself knows. */
export const isChannelValidated = (profile: UserProfile, channel: NotificationChannel): boolean => {
  if (channel === NotificationChannel.EMAIL) return !!profile.emailValidate;
  if (channel === NotificationChannel.SMS) return !!profile.cellPhoneValidated;
  return channel !== NotificationChannel.VOICE || !!profile.otherPhone;
};

/** The number that a channel uses, once it is known to work. */
export const phoneOfChannel = (profile: UserProfile, channel: NotificationChannel): string | undefined => {
  if (channel === NotificationChannel.VOICE) return profile.otherPhone;
  return channel === NotificationChannel.SMS && profile.cellPhoneValidated ? profile.cellPhone : undefined;
};

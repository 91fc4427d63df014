/**
 * Channels and delivery states of a notification; FAILED reads 'FAILED_TO_SEND' as text.
 */
export enum NotificationChannel {
  SMS = 'SMS',
  EMAIL = 'EMAIL',
  PUSH = 'PUSH',
  VOICE = 'VOICE',
}

export enum NotificationStatus {
  WAITING = 'WAITING',
  SENDING = 'SENDING',
  FAILED = 'FAILED_TO_SEND',
  SENT = 'SENT',
}

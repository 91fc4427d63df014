/**
 * States of a notice; failing to prepare and failing to send stay distinct.
 */
export enum NoticeStatus {
  Draft = 'DRAFT',
  Waiting = 'WAITING',
  Preparing = 'PREPARING',
  Failed = 'FAILED_TO_PREPARE',
  Prepared = 'PREPARED',
  Sent = 'SENT',
  FailedToSend = 'FAILED_TO_SEND',
  Canceled = 'CANCELED',
}

export class INoticeStats {}

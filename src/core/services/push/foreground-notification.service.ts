import type { MessageOptions } from '../message/message.service';

/** Shows a push notification that arrives while the citizen is in the app. */
export abstract class ForegroundNotificationService {
  abstract notification(body?: string, title?: string, options?: MessageOptions): void;
}

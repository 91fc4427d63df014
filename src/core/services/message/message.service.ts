import type { IndividualConfig } from 'ngx-toastr';

export type MessageOptions = Partial<IndividualConfig>;

/** The one way to show a toast; each toast replaces whatever toast is on screen. Titles are not shown. */
export abstract class MessageService {
  abstract info(message: string, title?: string, options?: MessageOptions): void;
  /** Always shows the common success text; `customSuccess` shows the given one. */
  abstract success(message?: string, title?: string, options?: MessageOptions): void;
  abstract customSuccess(message: string, title?: string, options?: MessageOptions): void;
  abstract warning(message: string, title?: string, options?: MessageOptions): void;
  abstract error(message: string, title?: string, options?: MessageOptions): void;
  /** Tells of a failed request: in the gateway's words, else in those of the key. */
  abstract failure(failure: unknown, fallback?: string): void;
}

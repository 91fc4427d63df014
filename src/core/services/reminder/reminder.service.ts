import { InjectionToken, type OutputRef, type Type } from '@angular/core';
import type { Observable } from 'rxjs';

export abstract class ReminderService {
  abstract userHasActiveParkingReminderChannel(): Observable<boolean>;
  abstract openParkingReminderWarningOrSettingsDialogs(): void;
}

/** Loads the dialog that asks a question. */
export const CONFIRM_DIALOG = new InjectionToken<() => Promise<Type<{ onSubmit: OutputRef<boolean> }>>>(
  'CONFIRM_DIALOG',
);

/** Loads the dialog that changes the reminder before a parking ends; it takes the `profile`. */
export const PARKING_REMINDER_DIALOG = new InjectionToken<() => Promise<Type<unknown>>>(
  'PARKING_REMINDER_DIALOG',
);

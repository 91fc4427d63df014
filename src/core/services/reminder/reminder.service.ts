import type { Observable } from 'rxjs';

export abstract class ReminderService {
  abstract userHasActiveParkingReminderChannel(): Observable<boolean>;
  abstract openParkingReminderWarningOrSettingsDialogs(): void;
}

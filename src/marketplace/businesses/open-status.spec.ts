/*
 * Follows one shop through its opening and closing on a fake clock. The shop and the language stay
 * the same throughout, so only the passing minutes can change the status.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { type Business, BusinessScheduleType } from '@models';
import { TranslateService } from '@ngx-translate/core';
import { injectOpenStatus } from './open-status';

it('a shop opens and closes while the citizen looks at it', () => {
  // A Monday, to match the schedule. The clock is faked before the status is made, because the
  // wait for the first full minute is worked out from the current time.
  vi.useFakeTimers({ now: new Date('2025-01-06T08:58:30') });
  const schedule = { MONDAY: { from: '09:00', to: '17:00' } };
  const shop = {
    schedules: { displaySchedules: true, schedules: [{ type: BusinessScheduleType.Default, schedule }] },
  } as Business;
  TestBed.configureTestingModule({
    providers: [{ provide: TranslateService, useValue: { currentLang: signal('en') } }],
  });
  const status = TestBed.runInInjectionContext(() => injectOpenStatus(signal(shop)));
  // 08:58:30 plus 89 seconds is 08:59:59, one second before the tick that opens the shop.
  vi.advanceTimersByTime(89_000);
  expect(status().isOpen).toBe(false);
  vi.advanceTimersByTime(1000);
  expect(status().isOpen).toBe(true);
  vi.advanceTimersByTime(8 * 3_600_000);
  expect(status().isOpen).toBe(false);
  vi.useRealTimers();
});

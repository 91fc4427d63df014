/*
 * Tests how `DialogsService` ties a question to the action behind it, and how it treats the same
 * question asked repeatedly. The dialogs are real, but answers are emitted straight on `onSubmit`,
 * so the service's own guards are tested and not the state of the buttons.
 */
import { TestBed } from '@angular/core/testing';
import { MatDialog } from '@angular/material/dialog';
import { MessageService } from '@core/services/message/message.service';
import { authReducer } from '@core/store/auth/auth.reducer';
import { provideStore } from '@ngrx/store';
import { provideTranslateService } from '@ngx-translate/core';
import { type Observable, of, Subject, throwError } from 'rxjs';
import type { ConfirmDialogComponent } from './confirm-dialog/confirm-dialog.component';
import { DialogsService } from './dialogs.service';

describe('a question before an action', () => {
  const failure = vi.fn();

  const ask = async (action: () => Observable<string>) => {
    TestBed.configureTestingModule({
      providers: [
        provideStore({ auth: authReducer }),
        provideTranslateService(),
        { provide: MessageService, useValue: { failure } },
      ],
    });
    const outcomes: string[] = [];
    TestBed.inject(DialogsService)
      .confirmAndDo({ title: 'Delete', body: 'Really?' }, action)
      .subscribe({ next: (outcome) => outcomes.push(outcome), complete: () => outcomes.push('closed') });
    // The dialog's code is imported lazily, so it opens some time after the subscription.
    // `waitFor` repeats the callback as long as it throws.
    const dialog = await vi.waitFor(() => {
      const [ref] = TestBed.inject(MatDialog).openDialogs;
      if (!ref) throw new Error('not open yet');
      return ref;
    });
    const answer = (isConfirmed: boolean) =>
      (dialog.componentInstance as ConfirmDialogComponent).onSubmit.emit(isConfirmed);
    return { outcomes, dialog, answer };
  };

  it('is done once however often it is confirmed, and can be tried again after a failure', async () => {
    const attempts = [throwError(() => new Error('refused')), of('done')];
    const running = new Subject<string>();
    // Two attempts are prepared; a third call would get `running`, which does not end here, and
    // show up as a missing outcome.
    const action = vi.fn(() => attempts.shift() ?? running);
    const { outcomes, dialog, answer } = await ask(action);

    // `throwError` fails synchronously, so `loading` is already false again when this returns and
    // the next yes is accepted.
    answer(true);
    expect(failure).toHaveBeenCalledOnce();
    expect(outcomes).toEqual([]);
    answer(true);
    await vi.waitFor(() => expect(outcomes).toEqual(['done', 'closed']));
    // A failure unlocks the dialog, a success does not: it stays locked while it closes.
    expect(dialog.disableClose).toBe(true);
  });

  it('cannot be confirmed again or given up while the action runs', async () => {
    const running = new Subject<string>();
    const action = vi.fn(() => running);
    const { outcomes, answer } = await ask(action);

    answer(true);
    answer(true);
    // A no is dropped as well, because `loading` is checked before the answer is looked at.
    answer(false);
    expect(action).toHaveBeenCalledOnce();
    running.next('paid');
    running.complete();
    await vi.waitFor(() => expect(outcomes).toEqual(['paid', 'closed']));
  });
});

it('opens once when it is asked for again while its code loads', async () => {
  TestBed.configureTestingModule({
    providers: [
      provideStore({ auth: authReducer }),
      provideTranslateService(),
      { provide: MessageService, useValue: {} },
    ],
  });
  const dialogs = TestBed.inject(DialogsService);
  const ask = (title: string) => dialogs.confirm({ title, body: '' }).subscribe();
  ['Delete Léo', 'Delete Léo', 'Delete Rose'].forEach(ask);
  // This is the live list, so it can be taken once and watched as it grows.
  const { openDialogs } = TestBed.inject(MatDialog);
  await vi.waitFor(() => expect(openDialogs).toHaveLength(2));
  // Its first dialog is open by now and no longer loading, so the same question opens another one:
  // 2 + 1 = 3.
  ask('Delete Rose');
  await vi.waitFor(() => expect(openDialogs).toHaveLength(3));
});

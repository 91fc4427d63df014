import { inject, Injectable, Injector } from '@angular/core';
import type { MatDialogConfig, MatDialogRef } from '@angular/material/dialog';
import { openLazyDialog } from '@core/services/lazy-dialog';
import { Sessions } from '@core/services/auth/session';
import { MessageService } from '@core/services/message/message.service';
import { TranslateService } from '@ngx-translate/core';
import { map, Observable, switchMap, tap } from 'rxjs';
import type { ConfirmDialogComponent, ConfirmDialogData } from './confirm-dialog/confirm-dialog.component';
import { focusWhenLost } from './focus-when-lost';
import type { InformationalDialogData } from './informational-dialog/informational-dialog.component';

export interface Question extends Pick<ConfirmDialogData, 'title' | 'body' | 'icon'> {
  /** Words of the buttons; else "Confirm" and "Cancel". */
  confirm?: string;
  /** Without this button, the dialog tells more than it asks. */
  cancel?: string | false;
  /** A yes destroys something. */
  isDestructive?: boolean;
  /** A yes cannot be taken back, though it destroys nothing. */
  isIrrevocable?: boolean;
  /** Where the keyboard goes on when the button that asked is gone afterwards, as with a deleted row. */
  focusAfter?: () => HTMLElement | undefined;
}

const size = { autoFocus: false, width: '100%', maxWidth: '580px' } satisfies MatDialogConfig;

/** The short ways to tell the citizen something and to ask before something is done. */
@Injectable({ providedIn: 'root' })
export class DialogsService {
  private readonly injector = inject(Injector);
  private readonly messages = inject(MessageService);
  private readonly sessions = inject(Sessions);
  private readonly translate = inject(TranslateService);

  /** Emits when the dialog has been closed. The dialog that it speaks of hides meanwhile, with all it holds. */
  inform(data: InformationalDialogData, about?: MatDialogRef<unknown>): Observable<void> {
    return openLazyDialog(
      this.injector,
      () =>
        import('./informational-dialog/informational-dialog.component').then(
          (m) => m.InformationalDialogComponent,
        ),
      {
        ...size,
        // The severity's value, whose enumeration would bring the dialog's code along.
        panelClass: data.errorSeverity === 'error' ? 'nuvik-error-dialog' : 'informational-dialog',
        data,
      },
    ).pipe(
      switchMap((dialog) => {
        about?.addPanelClass('is-hidden');
        // Once it is closed, the focus already goes back to where it was.
        dialog.beforeClosed().subscribe(() => about?.removePanelClass('is-hidden'));
        return dialog.afterClosed();
      }),
      map(() => undefined),
      // Signing out closes it, too.
      this.sessions.hold().untilEnded(),
    );
  }

  /** Emits the answer once; a dialog closed in another way is a no. */
  confirm(question: Question): Observable<boolean> {
    return this.ask(question).pipe(
      switchMap((dialog) => {
        dialog.componentInstance.onSubmit.subscribe((isConfirmed) => dialog.close(isConfirmed));
        return dialog.afterClosed();
      }),
      map((isConfirmed) => isConfirmed === true),
    );
  }

  /**
   * Asks, and does it on a yes. The dialog cannot be closed or confirmed again meanwhile; it closes on success,
   * and after a failure, which a toast explains, it offers another try. Emits the outcome when it is done, and
   * completes without one when the citizen gives up. Once begun, the action goes on without its subscriber.
   */
  confirmAndDo<Outcome>(question: Question, action: () => Observable<Outcome>): Observable<Outcome> {
    return this.ask(question).pipe(
      switchMap(
        (dialog) =>
          new Observable<Outcome>((subscriber) => {
            const { loading, onSubmit } = dialog.componentInstance;
            dialog.afterClosed().subscribe(() => subscriber.complete());
            onSubmit.subscribe((isConfirmed) => {
              if (loading()) return;
              if (!isConfirmed) return dialog.close();
              loading.set(true);
              dialog.disableClose = true;
              action()
                .pipe(this.sessions.hold().whileHere())
                .subscribe({
                  next: (outcome) => subscriber.next(outcome),
                  error: (failure: unknown) => {
                    loading.set(false);
                    dialog.disableClose = false;
                    this.messages.failure(failure);
                  },
                  complete: () => dialog.close(),
                });
            });
          }),
      ),
    );
  }

  private ask({
    confirm,
    cancel,
    isDestructive,
    isIrrevocable = isDestructive,
    focusAfter,
    ...question
  }: Question): Observable<MatDialogRef<ConfirmDialogComponent>> {
    const data: ConfirmDialogData = {
      ...question,
      isIrrevocable,
      buttons: {
        ...(cancel !== false && {
          cancel: {
            text: cancel ?? this.translate.instant('common.cancel'),
            class: 'nuvik-button nuvik-button--blue-inversed',
          },
        }),
        confirm: {
          text: confirm ?? this.translate.instant('common.confirm'),
          class: `nuvik-button ${isDestructive ? 'nuvik-button--red' : 'nuvik-button--blue'}`,
        },
      },
    };
    return openLazyDialog(
      this.injector,
      () => import('./confirm-dialog/confirm-dialog.component').then((m) => m.ConfirmDialogComponent),
      { ...size, panelClass: 'confirm-dialog', data },
    ).pipe(tap((dialog) => focusAfter && focusWhenLost(dialog, this.injector, focusAfter)));
  }
}

/*
 * Loads the requests and hands them to the phone or the desktop view. `list` does the loading,
 * again for each change of edition or of `load`; `shown` lies over it and keeps the last list
 * while a refresh is under way. `source` presents this to the load-state component, and a request
 * sent from the dialog raises `load`.
 */
import { ChangeDetectionStrategy, Component, computed, inject, linkedSignal, signal } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { MatDialog } from '@angular/material/dialog';
import { injectIsPhone } from '@core/services/screen/media-query';
import { selectOrganisationTag } from '@core/store/global/global.selectors';
import type { CitizenRequest } from '@models';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { injectEdition } from '@shared/load-state/edition';
import { LoadStateComponent } from '@shared/load-state/load-state.component';
import { map } from 'rxjs';
import { DesktopRequestsPageComponent } from '../desktop/desktop-requests-page.component';
import { MobileRequestsPageComponent } from '../mobile/mobile-requests-page.component';
import { type RequestListAnswer, RequestsV2Service } from '../requests.service';
import { CreateRequestDialogComponent } from '../wizard/create-request-dialog.component';

/**
 * The answer is either a bare array or an object around one. Null, or an object without
 * `requests`, becomes an empty list, which counts as loaded.
 */
const listOf = (answer: RequestListAnswer): CitizenRequest[] =>
  Array.isArray(answer) ? answer : (answer?.requests ?? []);

/** Reads all requests of the town; the view for the window's width sorts them out. */
@Component({
  selector: 'app-user-requests-page',
  imports: [DesktopRequestsPageComponent, LoadStateComponent, MobileRequestsPageComponent, TranslatePipe],
  template: `
    <app-load-state [source]="source" [errorText]="'user-requests.error.message' | translate">
      @if (requests(); as requests) {
        @if (isMobileView()) {
          <app-mobile-requests-page
            [requests]="requests"
            (locationButtonClicked)="openCreateRequestDialog()"
          />
        } @else {
          <app-desktop-requests-page
            [requests]="requests"
            (createRequestClicked)="openCreateRequestDialog()"
          />
        }
      }
    </app-load-state>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class UserRequestsPageComponent {
  private readonly service = inject(RequestsV2Service);
  private readonly dialog = inject(MatDialog);
  private readonly town = inject(Store).selectSignal(selectOrganisationTag);
  private readonly edition = injectEdition();
  /** Counts the full loads; another language only refreshes what is on screen. */
  private readonly load = signal(0);

  private readonly list = rxResource({
    // Without an edition the params are undefined, and a resource without params stays idle and
    // sends nothing.
    params: () => {
      const edition = this.edition();
      return edition && { ...edition, load: this.load() };
    },
    // The params are not passed to the service; their change is just what starts the call.
    stream: () => this.service.getRequestList().pipe(map(listOf)),
  });
  private readonly shown = linkedSignal<
    { key: string; requests?: CitizenRequest[]; failed: boolean },
    { key: string; requests?: CitizenRequest[] }
  >({
    source: () => ({
      key: `${this.town()} ${this.load()}`,
      requests: this.list.hasValue() ? this.list.value() : undefined,
      failed: !!this.list.error(),
    }),
    computation: ({ key, requests, failed }, previous) => {
      // With the key `town 0`, a change of language empties `list` but leaves the key alone, so
      // the old requests stay. Raising `load` gives `town 1`: the keys differ and the list goes
      // blank until the answer comes. A failure drops the old list even under the same key.
      const stays = !requests && !failed && previous?.value.key === key;
      return { key, requests: stays ? previous.value.requests : requests };
    },
  });
  protected readonly requests = computed(() => this.shown().requests);
  protected readonly isMobileView = injectIsPhone();

  protected readonly source = {
    // Follows what is shown and not the state of `list`, so a refresh behind a visible list does
    // not count as loading.
    isLoading: () => !this.requests(),
    hasValue: () => !!this.requests(),
    error: () => this.list.error(),
    reload: () => this.list.reload(),
  };

  /** A request that was sent shows at once, however the dialog is left. */
  protected openCreateRequestDialog(): void {
    this.dialog
      .open<CreateRequestDialogComponent, undefined, { refresh: boolean }>(CreateRequestDialogComponent, {
        panelClass: 'fullscreen-dialog',
        autoFocus: 'dialog',
      })
      .afterClosed()
      .subscribe((result) => {
        // A dialog closed without a result gives undefined and changes nothing. Otherwise the new
        // count alters both the params of `list` and the key of `shown`.
        if (result?.refresh) this.load.update((count) => count + 1);
      });
  }
}

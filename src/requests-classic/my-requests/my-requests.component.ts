/*
 * Shows the citizen's requests one page at a time and leads to filing a new one or to the requests
 * nearby. Page options and language drive the load; its answer passes through page, which bridges
 * the gaps between answers, and becomes the rows of the cards. Filing first checks the profile and
 * opens either a warning or the form, after which the list is read again. Opening a detail and
 * showing the nearby requests is left to the parent, which hears of them through outputs.
 */
import { Breakpoints } from '@angular/cdk/layout';
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  inject,
  linkedSignal,
  type OnInit,
  output,
  signal,
} from '@angular/core';
import { rxResource, toSignal } from '@angular/core/rxjs-interop';
import { MatDialog } from '@angular/material/dialog';
import { MatPaginator, MatPaginatorIntl, type PageEvent } from '@angular/material/paginator';
import { MatProgressSpinner } from '@angular/material/progress-spinner';
import { MessageService } from '@core/services/message/message.service';
import { injectMediaQuery } from '@core/services/screen/media-query';
import { selectLanguage, selectProfileOptions } from '@core/store/global/global.selectors';
import { selectProfile } from '@core/store/user/user.selectors';
import type { ClassicRequest, Page } from '@models';
import { Store } from '@ngrx/store';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { EmptyStateComponent } from '@shared/load-state/empty-state.component';
import { LoadStateComponent } from '@shared/load-state/load-state.component';
import { PaginatorLabels } from '@shared/paginator/paginator-labels';
import { catchError, of } from 'rxjs';
import { ClassicCreateRequestDialogComponent } from '../create/classic-create-request-dialog.component';
import {
  type ClassicRequestRow,
  findMissingFields,
  mayFileRequest,
  type RequestStatusFilter,
  toRow,
} from '../request-rules';
import { RequestsService } from '../requests.service';
import { ClassicRequestCardComponent } from './classic-request-card.component';
import { CtaButtonComponent } from './cta-button.component';
import {
  type IncompleteProfileData,
  WarningIncompleteProfileComponent,
} from './warning-incomplete-profile.component';

/**
 * What the parent needs to show the nearby requests; it carries the list along, so they need not
 * be loaded again.
 */
export interface RequestNearMeClickEvent {
  displayRequestNearMe: boolean;
  applyFilter: boolean;
  requestNearMeList: readonly ClassicRequest[];
}

/** The citizen's own requests, page by page, with the ways to file one and to look around. */
@Component({
  selector: 'app-my-requests',
  imports: [
    EmptyStateComponent,
    ClassicRequestCardComponent,
    CtaButtonComponent,
    LoadStateComponent,
    MatPaginator,
    MatProgressSpinner,
    TranslatePipe,
  ],
  templateUrl: './my-requests.component.html',
  styleUrl: './my-requests.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  providers: [{ provide: MatPaginatorIntl, useClass: PaginatorLabels }],
})
export class MyRequestsComponent implements OnInit {
  readonly requestNearMeClick = output<RequestNearMeClickEvent>();
  readonly viewDetail = output<ClassicRequestRow>();
  readonly filterValue = output<RequestStatusFilter>();

  private readonly service = inject(RequestsService);
  private readonly dialog = inject(MatDialog);
  private readonly messages = inject(MessageService);
  private readonly translate = inject(TranslateService);
  private readonly store = inject(Store);
  private readonly language = this.store.selectSignal(selectLanguage);
  private readonly profile = this.store.selectSignal(selectProfile);
  private readonly profileOptions = this.store.selectSignal(selectProfileOptions);

  protected readonly isSmallScreen = injectMediaQuery(Breakpoints.XSmall);
  /**
   * Pages count from 1 here, as the service is asked for them.
   */
  protected readonly myReqPageOptions = signal({ page: 1, pageSize: 10 });
  protected readonly load = rxResource({
    // The language is not passed on to the service call, but as part of the params it makes the
    // list load again when the citizen switches it.
    params: () => ({ ...this.myReqPageOptions(), language: this.language() }),
    stream: ({ params: { page, pageSize } }) => this.service.getRequests(page, pageSize),
  });
  /** The last good answer stays until the next one. */
  protected readonly page = linkedSignal<Page<ClassicRequest> | undefined, Page<ClassicRequest> | undefined>({
    // Undefined while another page is loading and after a failure, which is what makes the
    // computation below fall back.
    source: () => (this.load.hasValue() ? this.load.value() : undefined),
    // Moving from page 1 to page 2 keeps the rows of page 1 on screen until those of page 2
    // arrive. If that load fails, they remain.
    computation: (answer, previous) => answer ?? previous?.value,
  });
  protected readonly requests = computed(() => this.page()?.docs.map(toRow) ?? []);
  /**
   * Fetched once with the component. A failure becomes an empty list, because an error in toSignal
   * would be thrown wherever the signal is read.
   */
  protected readonly requestNearMeList = toSignal(
    this.service.getRequestsNearMe().pipe(catchError(() => of([]))),
    { initialValue: [] },
  );

  constructor() {
    effect(() => {
      if (this.load.error()) this.messages.error(this.translate.instant('requests.messages.loadError'));
    });
  }

  /**
   * Tells the parent the starting filter. This waits for ngOnInit because the parent's listeners
   * are not yet attached in the constructor.
   */
  ngOnInit(): void {
    this.filterValue.emit('ALL');
  }

  /**
   * The paginator counts from 0: its index 2 is page 3. Setting a new object changes the params
   * and so starts the load.
   */
  protected myReqPageChange({ pageIndex, pageSize }: PageEvent): void {
    this.myReqPageOptions.set({ page: pageIndex + 1, pageSize });
  }

  protected onRequestNearMeClick(): void {
    this.requestNearMeClick.emit({
      displayRequestNearMe: true,
      applyFilter: false,
      requestNearMeList: this.requestNearMeList(),
    });
  }

  /**
   * Does nothing until the profile is there, since missing fields cannot be told without it.
   */
  protected addNewRequest(): void {
    const profile = this.profile();
    if (!profile) return;
    const hiddenFields = this.profileOptions()?.hiddenFields ?? [];
    if (!mayFileRequest(findMissingFields(profile, hiddenFields))) {
      // Gets the same profile and hidden fields as the check above, so the warning names the very
      // fields that failed it.
      this.dialog.open<WarningIncompleteProfileComponent, IncompleteProfileData>(
        WarningIncompleteProfileComponent,
        { data: { profile, hiddenFields }, maxWidth: '600px' },
      );
      return;
    }
    // The list is read again however the dialog was closed, even if nothing was filed; the current
    // page is kept.
    this.dialog
      .open(ClassicCreateRequestDialogComponent, {
        panelClass: ['create-request-dialog', 'nuvik-dialog', 'nuvik-dialog--md'],
        autoFocus: false,
      })
      .afterClosed()
      .subscribe(() => this.load.reload());
  }
}

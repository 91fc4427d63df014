/*
 * Shows either the town's own request portal or the citizen's request pages. While a portal
 * configuration holds, it takes the whole page, and an address that fails the security check gives
 * an error message instead of a frame. Otherwise one signal switches between the summary and the
 * requests nearby: the summary hands over the list as it asks for the switch, and the nearby view
 * hands back the value that decides whether the summary returns. The status filter is kept here
 * because each of the two views exists only while the other does not.
 */
import { ChangeDetectionStrategy, Component, effect, inject, linkedSignal, signal } from '@angular/core';
import { MatDialog } from '@angular/material/dialog';
import { injectReport } from '@core/services/analytics/report';
import { isSecureAddress } from '@core/services/web-address';
import {
  selectOrganisationName,
  selectOrganisationTag,
  selectPgRequetesIframe,
} from '@core/store/global/global.selectors';
import type { ClassicRequest } from '@models';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { CitizenPortalComponent } from '@shared/embedded-page/citizen-portal.component';
import { ViewRequestDialogComponent } from '../detail/view-request-dialog.component';
import { MyRequestsComponent, type RequestNearMeClickEvent } from '../my-requests/my-requests.component';
import { RequestNearMeComponent } from '../near-me/request-near-me.component';
import type { ClassicRequestRow, RequestStatusFilter } from '../request-rules';

/** The citizen's requests and those around them, or the portal that the town has for requests. */
@Component({
  selector: 'app-user-requests',
  imports: [CitizenPortalComponent, MyRequestsComponent, RequestNearMeComponent, TranslatePipe],
  template: `
    @if (portal(); as portal) {
      @if (isSecureAddress(portal.url ?? '')) {
        <app-citizen-portal [url]="portal.url" [title]="'requests.title' | translate" />
      } @else {
        <p class="empty-state" role="alert">{{ 'common.loadError' | translate }}</p>
      }
    } @else {
      <div class="page">
        @if (canDisplayRequestSummary()) {
          <app-my-requests
            (requestNearMeClick)="onRequestNearMeClick($event)"
            (viewDetail)="onViewDetail($event)"
            (filterValue)="requestNearMeFilterValue.set($event)"
          />
        } @else {
          <request-near-me
            [requestNearMeList]="requestNearMeList()"
            [requestNearMeFilter]="requestNearMeFilterValue()"
            (closeOrBackWardClick)="canDisplayRequestSummary.set($event)"
          />
        }
      </div>
    }
  `,
  styles: `
    app-citizen-portal {
      padding: 20px 20px var(--safe-bottom);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ClassicUserRequestsComponent {
  /**
   * The store comes first because the three selectors below read it while the fields are
   * initialised, in the order they are written.
   */
  private readonly store = inject(Store);
  private readonly dialog = inject(MatDialog);
  private readonly report = injectReport('Request');
  private readonly organisationName = this.store.selectSignal(selectOrganisationName);
  private readonly organisationTag = this.store.selectSignal(selectOrganisationTag);
  private readonly configuration = this.store.selectSignal(selectPgRequetesIframe);

  /**
   * Templates reach only members of the class, so the imported function is held as one.
   */
  protected readonly isSecureAddress = isSecureAddress;
  /** Once open, a town's portal stays: the citizen may be in the middle of a request. */
  protected readonly portal = linkedSignal<
    { tag?: string; configuration?: { active?: boolean; url?: string } },
    { active?: boolean; url?: string } | undefined
  >({
    // The tag travels with the configuration so that the computation can tell a change within one
    // town from a change of town.
    source: () => ({ tag: this.organisationTag(), configuration: this.configuration() }),
    computation: ({ tag, configuration }, previous) => {
      // An active configuration wins at once, also when it replaces an earlier one.
      if (configuration?.active) return configuration;
      // With tag "a" and a portal open, a configuration that turns inactive or undefined leaves
      // the portal in place. If the tag then becomes "b" without an active configuration, the
      // result is undefined and the request pages show.
      return previous?.source.tag === tag ? previous?.value : undefined;
    },
  });
  protected readonly canDisplayRequestSummary = signal(true);
  protected readonly requestNearMeList = signal<readonly ClassicRequest[]>([]);
  protected readonly requestNearMeFilterValue = signal<RequestStatusFilter | undefined>(undefined);

  constructor() {
    effect(() => {
      // The effect runs again when the name changes, so the visit is reported once a name is
      // there, and again for another name. An empty name reports nothing.
      if (this.organisationName()) this.report('View_Request_Page', 'View Request Page');
    });
  }

  protected onRequestNearMeClick({ requestNearMeList }: RequestNearMeClickEvent): void {
    // The list is stored before the switch, so the nearby view has its requests when it is
    // created.
    this.requestNearMeList.set(requestNearMeList);
    this.canDisplayRequestSummary.set(false);
  }

  protected onViewDetail({ id }: ClassicRequestRow): void {
    // Only the id goes to the dialog, not the row.
    this.dialog.open(ViewRequestDialogComponent, {
      data: { id },
      panelClass: ['view-dialog', 'dialog-fills-phone'],
      autoFocus: false,
    });
  }
}

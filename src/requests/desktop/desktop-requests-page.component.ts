/*
 * Joins the list, map, filters and search of the requests into one page. The parent supplies the
 * requests and the loading state and is told when the citizen wants to create one. The request
 * browser, built on the requests input, holds the chosen tab, while the choice between list and
 * map is kept here.
 */
import { ChangeDetectionStrategy, Component, inject, input, output, signal } from '@angular/core';
import { MatDialog } from '@angular/material/dialog';
import type { CitizenRequest } from '@models';
import { TranslatePipe } from '@ngx-translate/core';
import { CreateRequestButtonComponent } from '../actions/create-request-button.component';
import { RequestViewSwitchComponent } from '../actions/request-view-switch.component';
import { openRequestInfoDialog } from '../detail/open-request-info-dialog';
import { RequestFiltersComponent } from '../filters/request-filters.component';
import { RequestListComponent } from '../list/request-list.component';
import { RequestsMapComponent } from '../map/requests-map.component';
import { injectRequestBrowser } from '../request-browser';
import type { RequestsTab } from '../request-rules';
import { SearchFieldComponent } from '@shared/search-field/search-field.component';

@Component({
  selector: 'app-desktop-requests-page',
  imports: [
    CreateRequestButtonComponent,
    RequestFiltersComponent,
    RequestListComponent,
    RequestsMapComponent,
    SearchFieldComponent,
    RequestViewSwitchComponent,
    TranslatePipe,
  ],
  templateUrl: './desktop-requests-page.component.html',
  styleUrl: './desktop-requests-page.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DesktopRequestsPageComponent {
  readonly requests = input<readonly CitizenRequest[]>([]);
  readonly loading = input(false);
  readonly createRequestClicked = output();

  protected readonly views = ['list', 'map'] as const;
  /**
   * Gets the input signal itself, not its value, so it can follow requests that arrive later. The
   * field must stay below the input, since fields are initialised in order.
   */
  protected readonly browser = injectRequestBrowser(this.requests);
  protected readonly currentView = signal<'list' | 'map'>('list');

  private readonly dialog = inject(MatDialog);

  protected selectTab(tab: RequestsTab): void {
    this.browser.selectTab(tab);
    // Each choice of a tab goes back to the list: someone looking at the map who picks "my" sees
    // the list first.
    this.currentView.set('list');
  }

  protected openRequestInfoDialog(request: CitizenRequest): void {
    // This calls the imported function, not the method of the same name, which would need "this".
    openRequestInfoDialog(this.dialog, request);
  }
}

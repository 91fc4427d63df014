import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  effect,
  inject,
  input,
  output,
  signal,
  ViewContainerRef,
} from '@angular/core';
import { MatDialog } from '@angular/material/dialog';
import { ActivatedRoute, Router } from '@angular/router';
import { ToolbarVisibilityService } from '@features/shell';
import type { CitizenRequest } from '@models';
import { TranslatePipe } from '@ngx-translate/core';
import { BottomSheetService } from '@shared/sheets/bottom-sheet/bottom-sheet.service';
import { openRequestInfoDialog } from '../detail/open-request-info-dialog';
import { type PinPress, RequestsMapComponent } from '../map/requests-map.component';
import { SearchFieldComponent } from '@shared/search-field/search-field.component';
import { MobileRequestListBottomSheetComponent } from './mobile-request-list-bottom-sheet.component';
import { RequestPopupComponent } from './request-popup.component';

/** The search field with the room above it. */
const headerHeight = 90;

/** The phone's view: a map over the whole screen, the list in a sheet that the citizen draws over it. */
@Component({
  selector: 'app-mobile-requests-page',
  imports: [SearchFieldComponent, RequestsMapComponent, TranslatePipe],
  templateUrl: './mobile-requests-page.component.html',
  styleUrl: './mobile-requests-page.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  // What the sheet covers is out of reach.
  host: { '[inert]': 'browser.activeTab() === "my"' },
})
export class MobileRequestsPageComponent {
  readonly requests = input<readonly CitizenRequest[]>([]);
  readonly loading = input(false);
  /** The sheet's button for a new request. */
  readonly locationButtonClicked = output();
  readonly backButtonClicked = output();

  private readonly dialog = inject(MatDialog);
  private readonly router = inject(Router);
  private readonly route = inject(ActivatedRoute);
  private readonly container = inject(ViewContainerRef);
  private readonly sheet = inject(BottomSheetService).open(MobileRequestListBottomSheetComponent, {
    snapPoints: [10, 30, 60, 95],
    initialSnapIndex: 1,
    disableHandle: false,
    overlayVisible: false,
    preventAutoClose: true,
    showUnderTheBottomNav: true,
  });
  protected readonly browser = this.sheet.contentInstance.browser;
  protected readonly coveredEdges = () => ({ top: headerHeight, bottom: this.sheet.coveredHeight() });
  /** The list is drawn once the sheet has risen. */
  private readonly isRising = signal(true);

  constructor() {
    const list = this.sheet.contentInstance;
    list.createRequestClicked.subscribe(() => this.locationButtonClicked.emit());
    list.backButtonClicked.subscribe(() => this.onBackButtonClick());
    effect(() =>
      this.sheet.setData({
        requests: this.requests(),
        bottomSheetRef: this.sheet,
        loading: this.loading() || this.isRising(),
      }),
    );
    const risen = setTimeout(() => this.isRising.set(false), 500);

    const toolbar = inject(ToolbarVisibilityService);
    toolbar.hideToolbar();
    inject(DestroyRef).onDestroy(() => {
      clearTimeout(risen);
      this.sheet.close();
      toolbar.showToolbar();
    });
  }

  protected onBackButtonClick(): void {
    this.sheet.close();
    void this.router.navigate(['..'], { relativeTo: this.route });
    this.backButtonClicked.emit();
  }

  /** Another card, Escape and a tap on the map close the one that is open. */
  protected showCard({ request, position, handle: { leaflet, map } }: PinPress): void {
    const card = this.container.createComponent(RequestPopupComponent);
    card.setInput('request', request);
    card.instance.detailsPressed.subscribe(() => openRequestInfoDialog(this.dialog, request));
    card.changeDetectorRef.detectChanges();
    leaflet
      .popup({
        className: 'request-card-popup',
        closeButton: false,
        minWidth: 150,
        maxWidth: 150,
        offset: [0, -20],
        // Clear of the search field above and of the sheet below.
        autoPanPaddingTopLeft: [16, headerHeight],
        autoPanPaddingBottomRight: [16, 16],
      })
      .setLatLng(position)
      .setContent(card.location.nativeElement)
      .on('remove', () => card.destroy())
      .openOn(map);
  }
}

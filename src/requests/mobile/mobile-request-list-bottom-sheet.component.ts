/*
 * Forms the content of the phone's sheet: the list with its search, filters and tabs. The page
 * that opens the sheet supplies requests and loading state, together with the sheet's own
 * reference. The choices live here in `browser`, which the page takes from this instance, while
 * the two outputs leave creating and going back to the page.
 */
import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import type { CitizenRequest } from '@models';
import { TranslatePipe } from '@ngx-translate/core';
import type { BottomSheetRef } from '@shared/sheets/bottom-sheet/bottom-sheet-ref';
import { StickyBarDirective } from '@shared/sticky-bar/sticky-bar.directive';
import { CreateRequestButtonComponent } from '../actions/create-request-button.component';
import { RequestViewSwitchComponent } from '../actions/request-view-switch.component';
import { RequestFiltersComponent } from '../filters/request-filters.component';
import { RequestListComponent } from '../list/request-list.component';
import { injectRequestBrowser } from '../request-browser';
import type { RequestsTab } from '../request-rules';
import { SearchFieldComponent } from '@shared/search-field/search-field.component';

interface MobileRequestListSheetData {
  requests: readonly CitizenRequest[];
  /** The sheet that holds the list. */
  bottomSheetRef?: BottomSheetRef;
  loading: boolean;
}

/** The list over the map of a phone. What is chosen here holds for the map too. */
@Component({
  selector: 'app-mobile-request-list-bottom-sheet',
  imports: [
    CreateRequestButtonComponent,
    RequestFiltersComponent,
    RequestListComponent,
    RequestViewSwitchComponent,
    SearchFieldComponent,
    StickyBarDirective,
    TranslatePipe,
  ],
  templateUrl: './mobile-request-list-bottom-sheet.component.html',
  styleUrl: './mobile-request-list-bottom-sheet.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MobileRequestListBottomSheetComponent {
  /**
   * The page opens the sheet first and hands over the data later from an effect, so each read here
   * has to cope with undefined.
   */
  readonly data = input<MobileRequestListSheetData>();
  readonly createRequestClicked = output();
  readonly backButtonClicked = output();

  readonly browser = injectRequestBrowser(computed(() => this.data()?.requests ?? []));

  /** The own requests take the whole screen: there is no map of them. */
  protected selectTab(tab: RequestsTab): void {
    // Call this only for a real change of tab: the sheet's mode is toggled, not derived from
    // `tab`.
    this.browser.selectTab(tab);
    this.data()?.bottomSheetRef?.toggleFullScreenMode();
  }
}

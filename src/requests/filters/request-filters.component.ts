/*
 * Lets the citizen pick categories and states in a selector and passes the choice to the parent.
 * Both buttons take the same path: the entries are obtained, turned into options with the current
 * choice ticked, and shown in a bottom sheet on a handset or in a dialog elsewhere. The two
 * containers are reduced to one common shape, so the selector's events are wired in one place. The
 * component does not store the choice, so the parent must feed it back through the inputs.
 */
import { Breakpoints } from '@angular/cdk/layout';
import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { MatDialog } from '@angular/material/dialog';
import { injectMediaQuery } from '@core/services/screen/media-query';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { injectFilterEntries } from '@shared/filter-select/filter-entries';
import { FilterSelectComponent, type FilterSelectData } from '@shared/filter-select/filter-select.component';
import { BottomSheetService } from '@shared/sheets/bottom-sheet/bottom-sheet.service';
import { RequestsV2Service } from '../requests.service';

/**
 * Categories and states both fit this shape, which lets one method serve them.
 */
interface Choice {
  _id?: string;
  name?: string;
}

/** Narrows the public requests to categories and states. */
@Component({
  selector: 'app-request-filters',
  imports: [TranslatePipe],
  template: `
    <span>{{ 'user-requests.filters.filter-by' | translate }}</span>
    <button type="button" class="nuvik-chip" aria-haspopup="dialog" (click)="openCategorySelector()">
      {{ 'user-requests.filters.category' | translate }}
      @if (selectedCategories().length; as count) {
        ({{ count }})
      }
      <span class="icon-caret-down" aria-hidden="true"></span>
    </button>
    <button type="button" class="nuvik-chip" aria-haspopup="dialog" (click)="openStatusSelector()">
      {{ 'user-requests.filters.status' | translate }}
      @if (selectedStatuses().length; as count) {
        ({{ count }})
      }
      <span class="icon-caret-down" aria-hidden="true"></span>
    </button>
  `,
  styleUrl: './request-filters.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RequestFiltersComponent {
  /**
   * Holds ids, not names. Its length is the count on the button, which is left out at zero.
   */
  readonly selectedCategories = input<readonly string[]>([]);
  readonly selectedStatuses = input<readonly string[]>([]);
  /** An empty list lifts the filter. */
  readonly categoriesSelected = output<string[]>();
  readonly statusesSelected = output<string[]>();

  private readonly service = inject(RequestsV2Service);
  private readonly translate = inject(TranslateService);
  private readonly dialog = inject(MatDialog);
  private readonly bottomSheet = inject(BottomSheetService);
  /**
   * Read when a selector opens, so turning the device does not move one that is already open.
   */
  private readonly isHandset = injectMediaQuery(Breakpoints.Handset);
  /** As a phone that is held sideways, or has large letters. */
  private readonly isLow = injectMediaQuery('(max-height: 30em)');
  /**
   * The service is called inside a function, which leaves it to the helper when to load.
   */
  private readonly categories = injectFilterEntries(this.translate.currentLang, () =>
    this.service.getRequestCategories(),
  );
  private readonly statuses = injectFilterEntries(this.translate.currentLang, () =>
    this.service.getRequestStatuses(),
  );

  protected openCategorySelector(): void {
    // Entries and current choice are read inside the callback, so the selector gets their values
    // at the moment it opens rather than at the click.
    this.categories.openWith(() =>
      this.openSelector('category', this.categories.entries(), this.selectedCategories(), (chosen) =>
        this.categoriesSelected.emit(chosen),
      ),
    );
  }

  protected openStatusSelector(): void {
    this.statuses.openWith(() =>
      this.openSelector('status', this.statuses.entries(), this.selectedStatuses(), (chosen) =>
        this.statusesSelected.emit(chosen),
      ),
    );
  }

  private openSelector(
    name: 'category' | 'status',
    choices: readonly Choice[],
    selected: readonly string[],
    choose: (chosen: string[]) => void,
  ): void {
    // Takes a snapshot: with entries "a" and "b" and "b" selected, the options are marked false
    // and true. A missing id or name becomes an empty string, as the options need text.
    const data: FilterSelectData = {
      title: this.translate.instant(`user-requests.filters.select-${name}`),
      options: choices.map(({ _id: value = '', name: label = '' }) => ({
        value,
        label,
        selected: selected.includes(value),
      })),
      multiSelect: true,
    };
    // Both branches return the selector's instance and a way to close its container, so the lines
    // below need not know which one is open.
    const opened = this.isHandset() ? this.openSheet(data) : this.openDialog(data);
    opened.select.selectionApplied.subscribe(choose);
    // A reset is passed on as an empty choice, through the same function as an applied one.
    opened.select.selectionReset.subscribe(() => choose([]));
    // Applying or resetting does not close the container here; only the selector's own closed
    // event does.
    opened.select.closed.subscribe(() => opened.close());
  }

  private openDialog(data: FilterSelectData) {
    const dialog = this.dialog.open(FilterSelectComponent, {
      data,
      ariaLabel: data.title,
      width: '380px',
      maxHeight: '60vh',
      autoFocus: false,
      panelClass: 'filter-select-dialog',
    });
    // close() is wrapped in a function so that it is called on its dialog and passes no result.
    return { select: dialog.componentInstance, close: () => dialog.close() };
  }

  private openSheet(data: FilterSelectData) {
    // The only snap point is 95 on a low screen and 50 otherwise. The limit of 30em is 480 pixels
    // at a font size of 16 and 720 at 24, so larger letters make a screen count as low sooner.
    const snapPoints = [this.isLow() ? 95 : 50];
    const sheet = this.bottomSheet.open(FilterSelectComponent, { data, snapPoints });
    return { select: sheet.contentInstance, close: () => sheet.close() };
  }
}

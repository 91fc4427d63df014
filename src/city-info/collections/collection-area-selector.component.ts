/*
 * Offers the collection areas in a list and emits the value chosen. The choice sits in a local
 * signal fed by selectedArea, so the display changes before the parent answers, and follows the
 * parent when its input changes. Away from the homepage a chosen area is shown with a button
 * instead, and isEditing switches from that to the list.
 */
import {
  afterNextRender,
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  ElementRef,
  inject,
  Injector,
  input,
  linkedSignal,
  output,
} from '@angular/core';
import { FormsModule } from '@angular/forms';
import { RouterLink } from '@angular/router';
import { injectReport } from '@core/services/analytics/report';
import { openLazyDialog } from '@core/services/lazy-dialog';
import { selectContactInformation } from '@core/store/global/global.selectors';
import { Icon } from '@models';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { FormSelectComponent } from '@shared/forms/select/form-select.component';
import type { SelectOption } from '@shared/forms/select/select-option';

/** Lets the citizen say in which collection area they live. */
@Component({
  selector: 'app-collection-area-selector',
  imports: [FormSelectComponent, FormsModule, RouterLink, TranslatePipe],
  templateUrl: './collection-area-selector.component.html',
  styleUrl: './collection-area-selector.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[class.compact]': 'compactMode()' },
})
export class CollectionAreaSelectorComponent {
  readonly areaOptions = input.required<readonly SelectOption<string>[]>();
  readonly selectedArea = input<string>();
  /** Without a height of its own. */
  readonly compactMode = input(false, { transform: booleanAttribute });
  readonly showCollectionLink = input(true);
  readonly isLoading = input(false);
  /** Elsewhere a chosen area is shown with a button to change it. */
  readonly isOnHomepage = input(true);
  /** The value of the option that the citizen chose. */
  readonly areaChange = output<string>();

  private readonly injector = inject(Injector);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef);
  private readonly report = injectReport('User Interaction');
  private readonly contactInformation = inject(Store).selectSignal(selectContactInformation);

  protected readonly editIcon = Icon.EDIT;
  /**
   * The empty string stands for no choice, which keeps optionSelectedMode false.
   */
  protected readonly area = linkedSignal(() => this.selectedArea() ?? '');
  /**
   * Undefined while no option has this value, say before the options have come.
   */
  protected readonly selectedAreaLabel = computed(
    () => this.areaOptions().find(({ value }) => value === this.area())?.label,
  );
  /**
   * Falls back to false whenever area changes, also when the change comes from the parent during
   * editing.
   */
  protected readonly isEditing = linkedSignal({ source: this.area, computation: () => false });
  protected readonly optionSelectedMode = computed(
    () => !this.isOnHomepage() && !!this.area() && !this.isEditing(),
  );

  protected edit(): void {
    this.isEditing.set(true);
    // The button makes way for the list, which takes over its focus.
    const focus = () => this.element.nativeElement.querySelector<HTMLElement>('[role=combobox]')?.focus();
    // The list is in the page only after this rendering. The injector is passed because edit runs
    // outside an injection context.
    afterNextRender(focus, { injector: this.injector });
  }

  protected choose(area: string): void {
    this.area.set(area);
    // Needed where the same area is picked again: area then does not change, and isEditing would
    // stay true.
    this.isEditing.set(false);
    this.areaChange.emit(area);
  }

  protected openContactCityPopin(): void {
    // Reported before the check, so a press counts even where there is no contact information to
    // show.
    this.report('open_contact_city', 'Contact City Opened');
    const contactInformation = this.contactInformation();
    if (!contactInformation) return;
    openLazyDialog(
      this.injector,
      () => import('./contact-city-dialog.component').then((m) => m.ContactCityDialogComponent),
      { panelClass: 'informational-dialog', data: { contactInformation } },
    ).subscribe();
  }
}

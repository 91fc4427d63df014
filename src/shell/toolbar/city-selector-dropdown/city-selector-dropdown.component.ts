import { A11yModule } from '@angular/cdk/a11y';
import { type ConnectedPosition, OverlayModule } from '@angular/cdk/overlay';
import { ChangeDetectionStrategy, Component, contentChild, input, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { CitySearchComponent } from '../../organisations/city-search/city-search.component';

/** The panel under the toolbar's city selector. What is projected into it lives on while it is closed. */
@Component({
  selector: 'app-city-selector-dropdown',
  imports: [A11yModule, OverlayModule, TranslatePipe],
  templateUrl: './city-selector-dropdown.component.html',
  styleUrl: './city-selector-dropdown.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CitySelectorDropdownComponent {
  readonly dropdownButton = input.required<HTMLElement>();

  private readonly search = contentChild(CitySearchComponent);
  protected readonly isOpen = signal(false);
  protected readonly positions: ConnectedPosition[] = [
    { originX: 'start', originY: 'bottom', overlayX: 'start', overlayY: 'top' },
  ];

  show(): void {
    this.isOpen.set(true);
  }

  hide(): void {
    this.search()?.myControl.reset('');
    this.isOpen.set(false);
  }
}

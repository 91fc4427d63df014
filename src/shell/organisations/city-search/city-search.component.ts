/*
 * Filters the organisations of the store by the typed text and passes the chosen one to the
 * parent. The form control feeds the typed signal, from which the suggestions are computed
 * together with the store's list. A successful switch of organisation, wherever it was started,
 * empties the field again through the store's action stream.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  output,
  signal,
  ViewEncapsulation,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { MatAutocompleteModule } from '@angular/material/autocomplete';
import { GaService } from '@core/services/analytics/ga.service';
import { WINDOW } from '@core/services/window';
import { switchOrganisationSuccess } from '@core/store/auth/auth.actions';
import {
  selectOrganisationsFailed,
  selectOrganisationsPending,
  selectVisibleOrganisations,
} from '@core/store/global/global.selectors';
import type { Organisation } from '@models';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { LoadAgainComponent } from '@shared/load-state/load-again.component';
import { cityLabel } from '../my-cities';
import { matches } from './matching';

/** Finds one organisation among all that are offered. */
@Component({
  selector: 'app-city-search',
  imports: [LoadAgainComponent, MatAutocompleteModule, ReactiveFormsModule, TranslatePipe],
  templateUrl: './city-search.component.html',
  styleUrl: './city-search.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  // The suggestions show in an overlay, out of reach of scoped styles.
  encapsulation: ViewEncapsulation.None,
})
export class CitySearchComponent {
  readonly citySelected = output<Organisation>();
  /**
   * Holds text while the citizen types and may hold an organisation once a suggestion is chosen,
   * so readers must tell the two apart.
   */
  readonly myControl = new FormControl<string | Organisation>('', { nonNullable: true });

  private readonly analytics = inject(GaService);
  private readonly window = inject(WINDOW);
  private readonly isAppleDevice = /iphone|ipad|ipod/i.test(this.window.navigator.userAgent);
  private readonly store = inject(Store);
  private readonly organisations = this.store.selectSignal(selectVisibleOrganisations);
  /**
   * The last text, kept apart from the control so that a chosen organisation does not disturb the
   * filter.
   */
  private readonly typed = signal('');
  protected readonly isPending = this.store.selectSignal(selectOrganisationsPending);
  protected readonly hasFailed = this.store.selectSignal(selectOrganisationsFailed);

  /**
   * A missing name is matched as an empty one. While nothing is typed, all visible organisations
   * are suggested.
   */
  protected readonly suggestions = computed(() =>
    this.organisations().filter(({ name = '' }) => matches(name, this.typed())),
  );

  /**
   * Both subscriptions are made here because takeUntilDestroyed without an argument needs an
   * injection context.
   */
  constructor() {
    this.myControl.valueChanges.pipe(takeUntilDestroyed()).subscribe((value) => {
      // An organisation as value is skipped, so the suggestions stay as the last text left them.
      if (typeof value === 'string') this.typed.set(value);
    });
    inject(Actions)
      .pipe(ofType(switchOrganisationSuccess), takeUntilDestroyed())
      .subscribe(() => this.myControl.reset(''));
  }

  /**
   * Text and null both give an empty label; only an organisation has one. It does not use the
   * component's state, so it can be handed over as a bare function.
   */
  protected readonly nameOf = (value: string | Organisation | null): string =>
    value && typeof value === 'object' ? cityLabel(value) : '';

  /**
   * Reports the choice to the parent first, then to analytics; the field is not cleared here but
   * after the switch has succeeded.
   */
  protected onOptionSelected(organisation: Organisation): void {
    this.citySelected.emit(organisation);
    this.analytics.event('City_Added', {
      event_category: 'Navigation',
      event_label: 'City Added',
      value: 1,
      city: organisation.name,
    });
  }

  /** The keyboard of these devices covers the page instead of making it smaller. */
  protected markKeyboard(isOpen: boolean): void {
    // The second argument sets the class to the given state, so repeated calls with the same value
    // do not flip it.
    if (this.isAppleDevice) this.window.document.body.classList.toggle('keyboard-open', isOpen);
  }
}

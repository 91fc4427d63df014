/*
 * Loads the permits for sale and the citizen's basket separately, so that a failure of the one
 * leaves the other in view. The offers arrive grouped by category, and the chosen category narrows
 * the groups that the page lists. The basket's content stays in its service: here a Subject starts
 * each read, and two signals note whether one has succeeded and how the last one failed.
 */
import { ChangeDetectionStrategy, Component, computed, inject, output, signal } from '@angular/core';
import { rxResource, takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { injectMediaQuery } from '@core/services/screen/media-query';
import { TranslatePipe } from '@ngx-translate/core';
import { LoadStateComponent } from '@shared/load-state/load-state.component';
import { StickyBarDirective } from '@shared/sticky-bar/sticky-bar.directive';
import { catchError, EMPTY, map, startWith, Subject, switchMap } from 'rxjs';
import { NewPermitRequestComponent } from '../basket/new-permit-request.component';
import { groupByCategory } from '../permit-rules';
import { VeskSelectPermitComponent } from '../select/vesk-select-permit.component';
import { NewPermitService } from '../services/new-permit.service';
import { PermitBasketService } from '../services/permit-basket.service';
import { NewPermitInfoComponent } from './new-permit-info.component';

/** The permits for sale, with the basket beside them; on a narrow page one hides the other. */
@Component({
  selector: 'app-apply-new-permit',
  imports: [
    LoadStateComponent,
    NewPermitInfoComponent,
    NewPermitRequestComponent,
    StickyBarDirective,
    TranslatePipe,
    VeskSelectPermitComponent,
  ],
  templateUrl: './apply-new-permit.component.html',
  styleUrl: './apply-new-permit.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ApplyNewPermitComponent {
  /** The order is done. */
  readonly toggleNewPermit = output();

  private readonly newPermits = inject(NewPermitService);
  private readonly basketService = inject(PermitBasketService);

  protected readonly catalogue = rxResource({
    stream: () => this.newPermits.getNewPermits().pipe(map(groupByCategory)),
  });
  /**
   * Angular throws when the value of a failed resource is read, so hasValue comes first; a failed
   * or pending load counts as no offers.
   */
  protected readonly newPermitsFilter = computed(() =>
    this.catalogue.hasValue() ? this.catalogue.value() : [],
  );
  protected readonly categories = computed(() => this.newPermitsFilter().map(({ category }) => category));
  protected readonly chosenCategory = signal<unknown>('all');
  /**
   * With 'all' chosen each group passes; with another category only the group of exactly that name
   * does.
   */
  protected readonly newPermitGroups = computed(() =>
    this.newPermitsFilter().filter(({ category }) =>
      ['all', category].includes(String(this.chosenCategory())),
    ),
  );

  protected readonly isNarrow = injectMediaQuery('(max-width: 770px)');
  protected readonly toggleBasketComponent = signal(false);
  protected readonly showsBasket = computed(() => !this.isNarrow() || this.toggleBasketComponent());
  protected readonly showsCatalogue = computed(() => !this.isNarrow() || !this.toggleBasketComponent());

  private readonly basketReads = new Subject<void>();
  private readonly isBasketRead = signal(false);
  private readonly basketFailure = signal<unknown>(undefined);
  /** A basket that is read again stays in view meanwhile. */
  protected readonly basket = {
    // Stays true until a read succeeds, even after a failed one, and does not turn back during
    // later reads.
    isLoading: () => !this.isBasketRead(),
    hasValue: this.isBasketRead,
    error: this.basketFailure,
    reload: () => this.prepareBasket(),
  };

  constructor() {
    // startWith makes the first read without a call to prepareBasket, and switchMap drops a read
    // that a newer one overtakes.
    this.basketReads
      .pipe(
        startWith(undefined),
        switchMap(() =>
          this.basketService.getBasket().pipe(
            catchError((failure: unknown) => {
              // Caught inside the inner stream: further out, one failure would end the outer
              // stream and later reloads would do nothing.
              this.basketFailure.set(failure);
              return EMPTY;
            }),
          ),
        ),
        takeUntilDestroyed(),
      )
      .subscribe(() => {
        this.basketFailure.set(undefined);
        this.isBasketRead.set(true);
      });
  }

  /**
   * Clears the failure before the new read starts, so that the old one does not show meanwhile.
   */
  protected prepareBasket(): void {
    this.basketFailure.set(undefined);
    this.basketReads.next();
  }
}

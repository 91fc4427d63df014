import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  DOCUMENT,
  ElementRef,
  inject,
  Injector,
  signal,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { MatProgressSpinner } from '@angular/material/progress-spinner';
import { MessageService } from '@core/services/message/message.service';
import { injectMediaQuery } from '@core/services/screen/media-query';
import { selectOrganisationName } from '@core/store/global/global.selectors';
import { selectProfile } from '@core/store/user/user.selectors';
import { Store } from '@ngrx/store';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { combineLatest, filter, first, fromEvent, startWith, switchMap, take } from 'rxjs';
import { ApplyNewPermitComponent } from '../catalogue/apply-new-permit.component';
import { PermitInfoComponent } from '../my-permits/permit-info.component';
import { OpenOrderComponent } from '../payment/open-order.component';
import { PermitPaymentService } from '../payment/permit-payment.service';
import { university } from '../permit-records';
import { MyPermitService } from '../services/my-permit.service';
import { NewPermitService } from '../services/new-permit.service';
import { PermitBasketService } from '../services/permit-basket.service';

/** The citizen's parking permits, and the way to new ones. */
@Component({
  // eslint-disable-next-line @angular-eslint/component-selector
  selector: 'user-permit',
  imports: [
    ApplyNewPermitComponent,
    MatProgressSpinner,
    OpenOrderComponent,
    PermitInfoComponent,
    TranslatePipe,
  ],
  templateUrl: './user-permit.component.html',
  styleUrl: './user-permit.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class UserPermitComponent {
  private readonly injector = inject(Injector);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef);
  private readonly store = inject(Store);
  protected readonly basket = inject(PermitBasketService);
  private readonly payments = inject(PermitPaymentService);
  private readonly myPermits = inject(MyPermitService);
  private readonly newPermits = inject(NewPermitService);
  private readonly messages = inject(MessageService);
  private readonly translate = inject(TranslateService);

  protected readonly nowLoading = signal(true);
  protected readonly applyNewPermit = signal(false);
  protected readonly isQora = signal(false);
  /** An order without a card that may have arrived: until that is known, there is no other. */
  protected readonly isInDoubt = computed(
    () => !this.nowLoading() && this.payments.stageOf(this.basket.subject) === 'ordering',
  );
  protected readonly isNarrow = injectMediaQuery('(max-width: 770px)');

  constructor() {
    // The page keeps the citizen and the organisation that it opened with.
    combineLatest([
      this.store.select(selectProfile).pipe(filter(Boolean)),
      this.store.select(selectOrganisationName).pipe(filter(Boolean)),
    ])
      .pipe(take(1), takeUntilDestroyed())
      .subscribe(([profile, organisation]) => {
        this.basket.open(profile, organisation);
        for (const service of [this.myPermits, this.newPermits]) {
          service.nuvikID = profile.id;
          service.organisation = organisation;
        }
        this.isQora.set(organisation === university);
        this.nowLoading.set(false);
        this.applyNewPermit.set(
          !this.isInDoubt() && (this.basket.basket().length > 0 || this.payments.isOpen(this.basket.subject)),
        );
        this.myPermits.getUsers(profile);
      });
    const page = inject(DOCUMENT);
    this.payments.ended$
      .pipe(
        filter(
          ({ subject, stage, isElsewhere }) =>
            isElsewhere && stage === 'ordered' && this.basket.isOwn(subject),
        ),
        // The citizen is in the other tab: the toast waits until he is back.
        switchMap(() =>
          fromEvent(page, 'visibilitychange').pipe(
            startWith(undefined),
            first(() => !page.hidden),
          ),
        ),
        takeUntilDestroyed(),
      )
      .subscribe(() =>
        this.messages.info(this.translate.instant('user-permit.orderedElsewhere') as string, undefined, {
          timeOut: 10_000,
        }),
      );
    inject(DestroyRef).onDestroy(() => this.basket.leave());
  }

  protected checkOrder(): void {
    this.payments.confirm(this.basket.subject);
  }

  protected toggleNewPermit(): void {
    this.applyNewPermit.update((applies) => !applies);
    // The button goes with its view.
    const focus = () => this.element.nativeElement.querySelector('h1')?.focus();
    afterNextRender(focus, { injector: this.injector });
  }
}

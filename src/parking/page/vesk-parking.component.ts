import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  type ElementRef,
  inject,
  Injector,
  linkedSignal,
  signal,
  viewChild,
} from '@angular/core';
import { rxResource, toSignal } from '@angular/core/rxjs-interop';
import { selectOrganisation } from '@core/store/global/global.selectors';
import { selectProfile } from '@core/store/user/user.selectors';
import { Store } from '@ngrx/store';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { LoadStateComponent } from '@shared/load-state/load-state.component';
import {
  catchError,
  defer,
  EMPTY,
  forkJoin,
  interval,
  map,
  mergeMap,
  of,
  switchMap,
  take,
  tap,
  timer,
} from 'rxjs';
import { ParkingPurchaseService } from '../checkout/parking-purchase.service';
import { PayParkingComponent } from '../checkout/pay-parking.component';
import { HourlyParkingComponent } from '../choice/hourly-parking.component';
import { Edition, plateOfTessaloup } from '../editions';
import { MoneyPipe } from '../money.pipe';
import { ParkingDialogsService } from '../parking-dialogs.service';
import { type ParkingMessage, ParkingMode, type ParkingPaymentInfo } from '../parking-messages';
import type { ActiveParking } from '../vendor/vendor-records';
import { VeskCardStatusService } from '../vendor/vesk-card-status.service';
import { VeskPaymentService } from '../vendor/vesk-payment.service';
import { VeskPermitsService } from '../vendor/vesk-permits.service';
import { cardsOf, extensionOf, formatTime, historyRow, type ParkingCard, plan } from './active-parkings';

/** How long the page waits for the vendor before it asks once more; the first answer counts, whoever asked. */
const patience = 6000;

/** Below this many seconds, a parking is about to end. */
const lastMinutes = 300;

const editionsByTag: Record<string, Edition> = {
  TESSALOUP: Edition.Tessaloup,
  QORA: Edition.Qora,
  ORLAC: Edition.Orlac,
};

/** Street parking: what runs, and the way to a new parking or to more time. */
@Component({
  // eslint-disable-next-line @angular-eslint/component-selector -- the name by which plug-ins know the page
  selector: 'vesk-parking',
  imports: [HourlyParkingComponent, LoadStateComponent, MoneyPipe, PayParkingComponent, TranslatePipe],
  templateUrl: './vesk-parking.component.html',
  styleUrl: './vesk-parking.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VeskParkingComponent {
  private readonly injector = inject(Injector);
  private readonly heading = viewChild<ElementRef<HTMLElement>>('heading');
  private readonly store = inject(Store);
  private readonly permits = inject(VeskPermitsService);
  private readonly payments = inject(VeskPaymentService);
  private readonly purchases = inject(ParkingPurchaseService);
  private readonly cardStatus = inject(VeskCardStatusService);
  private readonly translate = inject(TranslateService);
  protected readonly dialogs = inject(ParkingDialogsService);

  protected readonly profile = this.store.selectSignal(selectProfile);
  private readonly organisation = this.store.selectSignal(selectOrganisation);
  protected readonly Edition = Edition;
  protected readonly plan = plan;
  protected readonly lastMinutes = lastMinutes;
  protected readonly formatTime = formatTime;
  protected readonly edition = computed(
    () => editionsByTag[this.organisation().tag ?? ''] ?? Edition.General,
  );

  /** Read anew for another citizen or town, but not for each change of the profile. */
  private readonly owner = computed(() => {
    const id = this.profile()?.id;
    const name = this.organisation().name;
    return id && name ? `${id} ${name}` : undefined;
  });
  /** Counts the returns to the overview; each begins with fresh data. */
  private readonly visit = signal(0);
  private readonly attempt = signal(0);
  protected readonly data = rxResource({
    params: () => this.owner() && `${this.owner()} ${this.visit()}`,
    stream: () =>
      timer(0, patience).pipe(
        tap((attempt) => this.attempt.set(attempt)),
        mergeMap(() => this.read().pipe(catchError(() => EMPTY))),
        take(1),
      ),
  });
  protected readonly loaded = computed(() => (this.data.hasValue() ? this.data.value() : undefined));
  protected readonly isLate = computed(() => this.data.isLoading() && this.attempt() > 0);
  protected readonly balance = computed(() => this.loaded()?.user.prepaid ?? 0);
  protected readonly history = computed(() => {
    this.translate.currentLang();
    const locale = this.translate.instant('user-parking.lang');
    return (this.loaded()?.user.history ?? []).map((entry) => historyRow(entry, locale));
  });

  private readonly now = toSignal(interval(1000).pipe(map(() => Date.now())), { initialValue: Date.now() });
  protected readonly cards = computed(() =>
    cardsOf(this.loaded()?.user.activeParking ?? [], Math.max(this.now(), this.loaded()?.readAt ?? 0)),
  );
  /** Until the citizen asks for another parking, or none runs any longer. */
  private readonly horoActivated = linkedSignal({ source: this.loaded, computation: () => true });
  protected readonly showsActive = computed(() => this.horoActivated() && this.cards().length > 0);
  /** A purchase belongs to the town in which it was begun. */
  protected readonly paymentInfo = linkedSignal<string | undefined, ParkingPaymentInfo | undefined>({
    source: this.owner,
    computation: () => undefined,
  });

  /** Freed at the platform, but not yet at the vendor. */
  private readonly halfReleased = new Set<number>();

  protected receivedMessage(message: ParkingMessage): void {
    this.paymentInfo.set(message.mode === ParkingMode.Pay ? message : undefined);
    if (message.mode === ParkingMode.Pay) return;
    this.refresh();
    afterNextRender(() => this.heading()?.nativeElement.focus(), { injector: this.injector });
  }

  protected hourlyOpenDialog(): void {
    this.horoActivated.set(false);
  }

  protected payOpenDialog(card: ParkingCard): void {
    const extension = extensionOf(card, this.edition(), this.loaded()?.zones ?? []);
    if (extension) this.receivedMessage(extension);
  }

  protected buttonFreeUp({ parking }: ParkingCard): void {
    this.dialogs.confirmRelease(() => this.release(parking)).subscribe(() => this.refresh());
  }

  private refresh(): void {
    this.visit.update((count) => count + 1);
  }

  private read() {
    return defer(() => {
      const profile = this.profile();
      if (!profile) return EMPTY;
      return forkJoin({
        zones: this.permits.getZone(),
        user: this.permits.newGetUser(profile),
        vehicles: this.permits.getVehicles(profile.id),
        card: this.cardStatus.getCard(),
      }).pipe(
        map(({ user, ...others }) => ({
          ...others,
          user: { ...user, activeParking: this.purchases.complete(user.activeParking) },
          readAt: Date.now(),
        })),
      );
    });
  }

  /** First at the platform, then at the vendor; after a failure only what is left to do. */
  private release(parking: ActiveParking) {
    const { id, zone, vehicules } = parking;
    if (id === undefined) return EMPTY;
    const release = {
      parking: zone,
      zone,
      ...(vehicules !== plateOfTessaloup && { licensePlate: vehicules }),
    };
    const atPlatform = this.halfReleased.has(id)
      ? of(undefined)
      : this.payments.releaseParking(release).pipe(tap(() => this.halfReleased.add(id)));
    // The citizen may be gone by the time of the second step.
    const atVendor = this.permits.releasePermit({ zone, id });
    return atPlatform.pipe(
      switchMap(() => atVendor),
      tap(() => this.purchases.forget(parking)),
    );
  }
}

/*
 * Finds out where the citizen parks and with which plate, and hands both on to the payment step.
 * How the place is given depends on the edition: a typed space number at Tessaloup, a choice from
 * the zones elsewhere, with the first one preset at Qora. Either becomes a single key, for which
 * the info resource loads the zone's schedule. The periods and the future purchase derive from
 * that answer, and sendMessage emits only once a usable one is there.
 */
import { NgTemplateOutlet } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  input,
  type OnInit,
  output,
  signal,
} from '@angular/core';
import { rxResource, toSignal } from '@angular/core/rxjs-interop';
import { FormControl, ReactiveFormsModule, Validators } from '@angular/forms';
import { environment } from '@environments';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { FormErrorComponent } from '@shared/forms/error/form-error.component';
import { FormInputComponent } from '@shared/forms/input/form-input.component';
import { FormSelectComponent } from '@shared/forms/select/form-select.component';
import { LoadingButtonComponent } from '@shared/loading-button/loading-button.component';
import { LocalizeCurrencyPipe } from '@shared/pipes/localize-currency.pipe';
import { tap } from 'rxjs';
import { cleanPlate, Edition, editionOf, plateOfTessaloup } from '../editions';
import { ParkingDialogsService } from '../parking-dialogs.service';
import { ParkingMode, type ParkingPaymentInfo } from '../parking-messages';
import { type ParkingZone, RuleKind, type Vehicle, type ZoneInfo } from '../vendor/vendor-records';
import { VeskPermitsService } from '../vendor/vesk-permits.service';
import { PlateFieldComponent } from './plate-field/plate-field.component';
import { futurePurchase, periodsOf, rulesOf, writeDay } from './zone-rules';

const number = /^\s*\d+\s*$/;

/** The first step of a purchase: where to park, and with which plate. */
@Component({
  selector: 'app-hourly-parking',
  imports: [
    FormErrorComponent,
    FormInputComponent,
    FormSelectComponent,
    LoadingButtonComponent,
    NgTemplateOutlet,
    LocalizeCurrencyPipe,
    PlateFieldComponent,
    ReactiveFormsModule,
    TranslatePipe,
  ],
  templateUrl: './hourly-parking.component.html',
  styleUrl: './hourly-parking.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HourlyParkingComponent implements OnInit {
  readonly zones = input.required<ParkingZone[]>();
  readonly vehicules = input.required<Vehicle[]>();
  readonly messageEvent = output<ParkingPaymentInfo>();

  private readonly permits = inject(VeskPermitsService);
  private readonly dialogs = inject(ParkingDialogsService);
  private readonly translate = inject(TranslateService);

  protected readonly Edition = Edition;
  protected readonly RuleKind = RuleKind;
  protected readonly edition = editionOf(this.permits.organisationName);
  protected readonly today = writeDay(Date.now(), this.translate.currentLang());

  protected readonly plaque = new FormControl('', { nonNullable: true, validators: Validators.required });
  /** The zone's position in the list. */
  protected readonly zone = new FormControl<number | null>(null, Validators.required);
  /** The number of a space, typed where there is no list. */
  protected readonly space = new FormControl('', {
    nonNullable: true,
    validators: [Validators.required, Validators.pattern(number)],
  });
  protected readonly isOpen = signal(false);

  protected readonly onlyZone = new FormControl({ value: 'Jaune', disabled: true });

  /** The last two headings are French in both languages. */
  protected readonly sections = [
    { kind: RuleKind.Paid, heading: 'user-parking.stationnementPayant' },
    { kind: RuleKind.Free, heading: 'user-parking.stationnementGratuit' },
    { kind: RuleKind.Allowed, heading: RuleKind.Allowed },
    { kind: RuleKind.Forbidden, heading: RuleKind.Forbidden },
  ];

  /**
   * Follows valueChanges from the moment the component is made, so the value that ngOnInit sets is
   * caught too.
   */
  private readonly zoneId = toSignal(this.zone.valueChanges);
  /**
   * The text last handed over, right or wrong, not what stands in the field while the citizen
   * types.
   */
  private readonly spaceAsked = signal('');
  protected readonly zoneOptions = computed(() =>
    this.zones().map(({ id, fDesc }) => ({ value: id, label: fDesc.trim() })),
  );
  protected readonly chosen = computed(() => this.zones().find(({ id }) => id === this.zoneId()));
  /**
   * A text that isn't a number matches nothing and gives undefined, so no request is made for it.
   */
  private readonly zoneKey = computed(() =>
    this.edition === Edition.Tessaloup ? this.spaceAsked().match(number)?.[0] : this.chosen()?.fDesc.trim(),
  );

  protected readonly info = rxResource({
    // An empty key must become undefined too, since any other value would start a request.
    params: () => this.zoneKey() || undefined,
    stream: ({ params }) =>
      this.permits.getZoneInfo(params).pipe(
        tap(({ message }) => {
          // A message in the answer means there is no schedule; where the space was typed, this
          // also counts as a wrong number.
          if (message !== undefined && this.edition === Edition.Tessaloup) this.refuseSpace();
        }),
      ),
  });
  private readonly answer = computed(() => (this.info.hasValue() ? this.info.value() : undefined));
  protected readonly noSchedule = computed(() => this.answer()?.message !== undefined);
  protected readonly periods = computed(() => periodsOf(this.answer() ?? {}));
  protected readonly future = computed(() =>
    this.edition === Edition.Qora ? undefined : futurePurchase(this.answer() ?? {}, Date.now()),
  );
  protected readonly mapLink = computed(
    () => `${environment.ZONE_MAP_LINK_BASE}/maps/${encodeURIComponent(this.chosen()?.fUrl ?? '')}`,
  );

  ngOnInit(): void {
    // With several favourites, the last in the list wins; without one the field starts empty. At
    // Tessaloup the fixed plate goes in instead.
    const favourite = this.vehicules().findLast(({ favorite }) => Number(favorite) === 1);
    this.plaque.setValue(
      this.edition === Edition.Tessaloup ? plateOfTessaloup : cleanPlate(favourite?.plate ?? ''),
    );
    if (this.edition === Edition.Qora) this.zone.setValue(this.zones()[0]?.id ?? null);
  }

  protected rules(kind: RuleKind): string[] {
    return rulesOf(this.chosen(), kind);
  }

  /** Asked once for each text, though the field reports it when it is sent and when it is left. */
  protected chooseSpace(): void {
    const text = this.space.value.trim();
    // "12a" is remembered and refused once; leaving the field again with the same text shows no
    // second dialog. An emptied field is remembered as well, which takes the old answer away
    // without a dialog.
    if (text === this.spaceAsked()) return;
    this.spaceAsked.set(text);
    if (text && !number.test(text)) this.refuseSpace();
  }

  protected sendMessage(): void {
    // Until the answer is there, it isn't known whether the zone has a schedule.
    if (this.info.isLoading()) return;
    const zone = this.edition === Edition.Tessaloup ? this.space : this.zone;
    for (const control of [this.plaque, zone]) control.markAsTouched();
    const answer = this.answer();
    // noSchedule is tested apart from the control's errors: the error set by refuseSpace is gone
    // at the next validation, while the answer with its message remains.
    if (this.plaque.invalid || zone.invalid || !answer || this.noSchedule()) return;
    this.messageEvent.emit({
      mode: ParkingMode.Pay,
      plaque: this.plaque.value,
      ...(this.edition === Edition.Tessaloup ? this.spaceMessage(answer) : this.zoneMessage(answer)),
    });
  }

  /**
   * The price is divided by 4, so 3 goes out as 0.75; without a current price it is 0. The zone
   * sent is the text that the answer was asked for.
   */
  private spaceMessage(answer: ZoneInfo) {
    return {
      zone: this.spaceAsked(),
      prix: (answer.current?.price ?? 0) / 4,
      infoGratuit: [],
      tessaSchedule: answer.paidTime ?? {},
      zoneInfo: this.periods(),
    };
  }

  /**
   * Here fPrix goes out undivided, unlike the price of a space. Qora sends an empty schedule and
   * no periods, whatever the answer holds.
   */
  private zoneMessage(answer: ZoneInfo) {
    const zone = this.chosen();
    const isQora = this.edition === Edition.Qora;
    return {
      zone: zone?.fDesc ?? '',
      prix: zone?.fPrix ?? 0,
      infoGratuit: this.rules(RuleKind.Free),
      gratuitPourCitoyen: zone?.fGratuitPourCitoyen,
      gratuitUneHeure: zone?.fGratuitUneHeure,
      tessaSchedule: isQora ? {} : (answer.paidTime ?? {}),
      zoneInfo: isQora ? [] : this.periods(),
    };
  }

  /**
   * A number can fit the pattern and still be unknown, so the error is set by hand. Angular drops
   * it when the field is edited, as validation runs anew.
   */
  private refuseSpace(): void {
    this.space.setErrors({ unknown: true });
    this.space.markAsTouched();
    this.dialogs.tellNoSuchSpace().subscribe();
  }
}

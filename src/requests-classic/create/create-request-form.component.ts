/*
 * Lets the citizen choose a subject and a place and writes them into the form handed in by the
 * parent. The address control is the centre: suggestions, the home checkbox and dropped markers
 * end in it, and its value changes feed the address signal, from which the place, the marker and
 * the map view follow. The organisation and the geolocation both offer a default place, which
 * gives way to the citizen's own choice. Dragging the marker keeps the control pending until a
 * lookup has answered.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  effect,
  inject,
  input,
  linkedSignal,
  type OnInit,
  signal,
} from '@angular/core';
import { rxResource, takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ReactiveFormsModule } from '@angular/forms';
import { MatProgressSpinner } from '@angular/material/progress-spinner';
import { GeoidService, GeolocationService } from '@core/services/location/location.services';
import { MessageService } from '@core/services/message/message.service';
import { selectOrganisation } from '@core/store/global/global.selectors';
import { selectProfile } from '@core/store/user/user.selectors';
import type { ClassicRequestCategory, CivicAddress } from '@models';
import { Store } from '@ngrx/store';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { FormCheckboxComponent, isTicked } from '@shared/forms/checkbox/form-checkbox.component';
import { FormErrorComponent } from '@shared/forms/error/form-error.component';
import { isSameCity } from '@shared/forms/format-address';
import { FormGeoidAddressComponent } from '@shared/forms/geoid-address/form-geoid-address.component';
import { FormSelectComponent } from '@shared/forms/select/form-select.component';
import { FormTextareaComponent } from '@shared/forms/textarea/form-textarea.component';
import { MapComponent } from '@shared/map/map.component';
import type { MapHandle } from '@shared/map/map-handle';
import type { Map as LeafletMap, Marker } from 'leaflet';
import { catchError, EMPTY, filter, map, type Observable, of, Subject, switchMap, takeUntil } from 'rxjs';
import { type Place, placeOf, sortByName } from '../request-rules';
import { RequestsService } from '../requests.service';
import { AttachmentsComponent } from './attachments.component';
import { AutocompleteComponent } from './autocomplete.component';
import { maxDescriptionLength, type RequestAddress, type RequestForm } from './request-form';

/** What a request says: its subject, some words, its place and pictures. */
@Component({
  selector: 'app-create-request-form',
  imports: [
    AttachmentsComponent,
    AutocompleteComponent,
    FormCheckboxComponent,
    FormErrorComponent,
    FormGeoidAddressComponent,
    FormSelectComponent,
    FormTextareaComponent,
    MapComponent,
    MatProgressSpinner,
    ReactiveFormsModule,
    TranslatePipe,
  ],
  templateUrl: './create-request-form.component.html',
  styleUrl: './create-request-form.component.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CreateRequestFormComponent implements OnInit {
  readonly form = input.required<RequestForm>();

  private readonly service = inject(RequestsService);
  private readonly geoid = inject(GeoidService);
  private readonly geolocation = inject(GeolocationService);
  private readonly messages = inject(MessageService);
  private readonly translate = inject(TranslateService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly store = inject(Store);
  private readonly organisation = this.store.selectSignal(selectOrganisation);
  private readonly profile = this.store.selectSignal(selectProfile);

  protected readonly maxDescriptionLength = maxDescriptionLength;
  protected readonly mapOptions = { scrollWheelZoom: false };

  /**
   * Loads the categories and suggests the organisation's address on the way. Throwing inside map
   * puts the resource into its error state, so a missing address is reported by the same effect as
   * a failed call.
   */
  protected readonly load = rxResource({
    stream: () =>
      this.service.getRequestCategories().pipe(
        map((categories) => {
          const { address } = this.organisation();
          if (!address) throw new Error('The organisation has no address');
          // The geolocation may have answered first. Its address is closer to the citizen, so the
          // town's must not replace it.
          if (!this.defaultMarkerLocation()) this.suggest({ ...address, fromGeoposition: false });
          return sortByName(categories);
        }),
      ),
  });
  /**
   * hasValue() is asked first because reading the value of a failed resource throws.
   */
  protected readonly categories = computed(() => (this.load.hasValue() ? this.load.value() : []));
  private readonly category = signal<ClassicRequestCategory | null>(null);
  protected readonly subjects = computed(() =>
    sortByName(this.category()?.subjects ?? []).map((subject) => ({ value: subject, label: subject.name })),
  );

  /**
   * Takes the first address of the profile; without a profile or an address it is undefined.
   */
  private readonly userAddress = computed(() => this.profile()?.addresses[0]);
  protected readonly isUserAddressInOrganisation = computed(() =>
    isSameCity(this.userAddress()?.city, this.organisation().address?.city),
  );
  protected readonly isAtHome = signal(false);

  /** Where the request is unless the citizen says otherwise. */
  private readonly defaultMarkerLocation = signal<RequestAddress | undefined>(undefined);
  protected readonly address = signal<RequestAddress | null>(null);
  protected readonly place = computed(() => placeOf(this.address()));
  /** An address without coordinates leaves the marker where it is. */
  private readonly markerPlace = linkedSignal<Place | undefined, Place | undefined>({
    source: this.place,
    // Keeps the last known place: after A, then no place, it is still A, and after B it is B.
    computation: (place, previous) => place ?? previous?.value,
  });
  /**
   * Keeps the first known place, the opposite of markerPlace: after A, then B, it is still A.
   * Later moves of the map are made by the effect in the constructor.
   */
  protected readonly mapStart = linkedSignal<Place | undefined, Place | undefined>({
    source: this.place,
    computation: (place, previous) => previous?.value ?? place,
  });
  private readonly marker = signal<{ marker: Marker; map: LeafletMap } | undefined>(undefined);
  /** Where the marker was dropped; nothing while it is being dragged. */
  private readonly drops = new Subject<Place | undefined>();

  constructor() {
    effect(() => {
      const error = this.load.error();
      if (error) this.messages.failure(error, 'requests.create.step-error.reload.instructions');
    });
    // Runs when either the place or the marker changes, so it does not matter whether the map or
    // the address is ready first. The zoom the citizen has set is kept.
    effect(() => {
      const place = this.markerPlace();
      const { marker, map } = this.marker() ?? {};
      if (!place || !marker || !map) return;
      marker.setLatLng(place);
      map.setView(place, map.getZoom());
    });
  }

  ngOnInit(): void {
    // The required input can be read from here on, not yet in the constructor. The subscription
    // comes before any suggestion made below, since the address signal learns values from changes
    // alone and would miss an earlier one.
    const { address } = this.form().controls;
    address.valueChanges
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe((value) => this.address.set(value));
    // The form does not wait for an answer, which may never come.
    this.findOwnAddress()
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe((found) => this.suggest({ ...found, fromGeoposition: true }));
    // switchMap drops the lookup of an earlier place when a new drag starts or ends, and takeUntil
    // drops it when another address is set meanwhile. A late answer therefore cannot overwrite a
    // newer choice.
    this.drops
      .pipe(
        switchMap((drop) => (drop ? this.lookUp(drop).pipe(takeUntil(address.valueChanges)) : EMPTY)),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe((found) => this.moveTo(found));
  }

  protected categoryChange(category: ClassicRequestCategory | null): void {
    this.category.set(category);
    this.form().controls.category.setValue(category);
    // The chosen subject belongs to the former category. Resetting it to null makes the form
    // invalid until a new one is picked.
    this.form().controls.subject.reset();
  }

  /**
   * Ticking takes the profile's address, and unticking goes back to the default place. If there is
   * none, the control becomes null and its required rule fails.
   */
  protected handleCheckboxChange(change: boolean | Event): void {
    this.isAtHome.set(isTicked(change));
    const address = this.isAtHome() ? this.userAddress() : this.defaultMarkerLocation();
    this.form().controls.address.setValue(address ?? null);
  }

  /**
   * Puts a draggable marker in the middle of the map. Storing it in the signal lets the effect
   * move it to the known place.
   */
  protected initMap({ leaflet, map }: MapHandle): void {
    const marker = leaflet
      .marker(map.getCenter(), {
        draggable: true,
        // The keyboard has the address search.
        keyboard: false,
        alt: this.translate.instant('requests.create.address.label'),
      })
      .on('dragstart', () => {
        // Not to be sent before the address of its new place is known.
        this.form().controls.address.markAsPending();
        // Cancels a lookup still running from the last drop; its answer would otherwise end the
        // pending state in the middle of the drag.
        this.drops.next(undefined);
      })
      .on('dragend', () => this.drops.next(marker.getLatLng()))
      .addTo(map);
    this.marker.set({ marker, map });
  }

  /** Moves the request there unless the citizen has chosen a place. */
  private suggest(location: RequestAddress): void {
    const { address } = this.form().controls;
    // Compared by identity, and before the default is replaced. If the town T was suggested and is
    // still the value, the citizen's position O takes its place; if the citizen chose C, O becomes
    // the default and C stays. A running drag counts as a choice too.
    const isUntouched =
      !address.pending && (!address.value || address.value === this.defaultMarkerLocation());
    this.defaultMarkerLocation.set(location);
    if (isUntouched) address.setValue(location);
  }

  /** The citizen's position, where that is in town. */
  private findOwnAddress(): Observable<CivicAddress> {
    // Ends without a value when there is no position, when the lookup finds nothing or when the
    // address lies in another city. The suggestion made so far then stands.
    return this.geolocation.getCurrentPosition().pipe(
      switchMap((position) => (position ? this.lookUp(position) : EMPTY)),
      filter((found) => !!found && isSameCity(found.city, this.organisation().address?.city)),
      map((found) => found as CivicAddress),
    );
  }

  /**
   * Takes the first address of the answer. An empty answer and a failed call both become
   * undefined, because an error would end the subscription to the drops and later drags would go
   * unanswered.
   */
  private lookUp({ lat, lng }: Place): Observable<CivicAddress | undefined> {
    return this.geoid.getAddressFromPosition(lat, lng).pipe(
      map(([nearest]) => nearest),
      catchError(() => of(undefined)),
    );
  }

  /**
   * Ends the pending state of a drag in either case: setValue() and updateValueAndValidity() both
   * compute the control's status afresh.
   */
  private moveTo(found: CivicAddress | undefined): void {
    const { address } = this.form().controls;
    if (found) {
      this.isAtHome.set(false);
      address.setValue({ ...found, fromGeoposition: true });
      return;
    }
    // The address has not changed, so the effect does not run and the marker must be put back by
    // hand.
    const place = this.markerPlace();
    if (place) this.marker()?.marker.setLatLng(place);
    address.updateValueAndValidity();
    this.messages.error(this.translate.instant('requests.create.step-description.map.errors.noAddress'));
  }
}

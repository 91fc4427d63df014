/*
 * Offers up to four places for a request and keeps the chosen one in the selectedLocation model.
 * The options come from the profile, the browser's position, the last picked search result and the
 * fixed choice of none, each as a signal that may still be empty. Typed text runs through a
 * delayed search into suggestions, and a picked suggestion becomes the choice and asks for the
 * next step. The map follows the model through an effect and never writes back to it.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  inject,
  input,
  linkedSignal,
  model,
  output,
  type Signal,
  signal,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { MatAutocompleteModule } from '@angular/material/autocomplete';
import { readBrowserPosition } from '@core/services/location/browser-position';
import { GeoidService } from '@core/services/location/location.services';
import { MessageService } from '@core/services/message/message.service';
import { WINDOW } from '@core/services/window';
import { selectOrganisation } from '@core/store/global/global.selectors';
import { selectProfile } from '@core/store/user/user.selectors';
import type { RequestSubcategory } from '@models';
import { Store } from '@ngrx/store';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { isSameCity } from '@shared/forms/format-address';
import { MapComponent } from '@shared/map/map.component';
import type { MapHandle } from '@shared/map/map-handle';
import { privateSettings } from '@environments';
import type { Map as LeafletMap, Marker } from 'leaflet';
import {
  catchError,
  debounceTime,
  distinctUntilChanged,
  EMPTY,
  filter,
  map,
  type Observable,
  of,
  switchMap,
} from 'rxjs';
import type { RequestCategory } from '../../request-rules';
import { RequestsV2Service } from '../../requests.service';
import { ChoiceBoxComponent } from '../choice-box/choice-box.component';
import {
  type AddressData,
  defaultLocation,
  describePicked,
  formatAddress,
  parseAddress,
  type RequestLocationOption,
} from './location-rules';

/**
 * Drawn 40 by 40 to match the iconSize in showMarker.
 */
const ring = `<svg xmlns="http://www.w3.org/2000/svg" width="40" height="40" viewBox="0 0 40 40">
  <ellipse cx="20" cy="37" rx="9" ry="2.5" fill="#000" fill-opacity=".2"/>
  <circle cx="20" cy="20" r="13" fill="#fff" stroke="#37c700" stroke-width="6"/>
</svg>`;

/** The third step: at home, where the citizen stands, at an address, or nowhere. The map only shows the choice. */
@Component({
  selector: 'app-location-selection',
  imports: [ChoiceBoxComponent, MapComponent, MatAutocompleteModule, ReactiveFormsModule, TranslatePipe],
  templateUrl: './location-selection.component.html',
  styleUrls: ['../step.scss', './location-selection.component.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LocationSelectionComponent {
  readonly selectedCategory = input.required<RequestCategory>();
  readonly selectedSubcategory = input<RequestSubcategory | null>(null);
  readonly selectedLocation = model<RequestLocationOption | null>(null);
  /** An address was picked in the search: the citizen need not press Next. */
  readonly nextStep = output();

  private readonly service = inject(RequestsV2Service);
  private readonly geoid = inject(GeoidService);
  private readonly messages = inject(MessageService);
  private readonly translate = inject(TranslateService);
  private readonly store = inject(Store);
  private readonly organisation = this.store.selectSignal(selectOrganisation);
  private readonly profile = this.store.selectSignal(selectProfile);

  protected readonly defaultLocation = defaultLocation;
  protected readonly attribution = `${privateSettings.mapAttribution} ${privateSettings.mapTileAttribution}`;
  protected readonly mapOptions = {
    preferCanvas: true,
    doubleClickZoom: false,
    scrollWheelZoom: false,
    boxZoom: false,
    keyboard: false,
    touchZoom: false,
  };

  /**
   * The primary address is taken, or else the first one. Just that one is tried: if it has no
   * coordinates or lies in another town, no second address takes its place and home is not
   * offered.
   */
  private readonly home = computed((): RequestLocationOption | undefined => {
    const addresses = this.profile()?.addresses ?? [];
    const address = addresses.find(({ isPrimary }) => isPrimary) ?? addresses.at(0);
    if (address?.latitude == null || address.longitude == null || !this.isInTown(address)) return undefined;
    const { latitude, longitude } = address;
    return { id: 'home', address: formatAddress(address), latitude, longitude };
  });
  /**
   * Starts when the component is created, as toSignal subscribes at once and both it and inject
   * need the injection context of a field initialiser. The service and organisation fields must
   * therefore stand above it. The value is undefined until an address in town is found.
   */
  private readonly actual = toSignal(this.findActualLocation());
  /** The address last picked in the search stays on offer. */
  private readonly manual = linkedSignal<RequestLocationOption | null, RequestLocationOption | undefined>({
    source: this.selectedLocation,
    // After an address is picked and then none is chosen, selected no longer has the id manual, so
    // the previous value is kept and the address can still be offered.
    computation: (selected, previous) => (selected?.id === 'manual' ? selected : previous?.value),
  });
  protected readonly options = computed((): RequestLocationOption[] => {
    const selected = this.selectedLocation();
    // An earlier choice is back before the position is known anew.
    const actual = selected?.id === 'actual' ? selected : this.actual();
    // Sources without a value drop out, while none is a constant, so the list is never empty and
    // none comes last.
    return [actual, this.home(), this.manual(), { id: 'none' as const }].filter(
      (option) => option !== undefined,
    );
  });

  /**
   * Holds text or a whole address. The search below lets strings alone through, and just those
   * with more than three characters after trimming.
   */
  protected readonly searchControl = new FormControl<string | AddressData>('', { nonNullable: true });
  /** Null after a search that failed. */
  protected readonly addressSuggestions: Signal<AddressData[] | null | undefined> = toSignal(
    this.searchControl.valueChanges.pipe(
      filter((value) => typeof value === 'string' && value.trim().length > 3),
      debounceTime(700),
      // After a failure the same words may be tried again.
      distinctUntilChanged((before, now) => before === now && this.addressSuggestions() !== null),
      switchMap((text) => this.geoid.searchAddressQuery(text as string).pipe(catchError(() => of(null)))),
    ),
  );
  protected readonly formatAddress = (address: string | AddressData): string =>
    typeof address === 'string' ? address : formatAddress(address);

  /**
   * Both stay undefined until showMarker has run. They are signals so that the effect in the
   * constructor runs again once the map is there.
   */
  private readonly map = signal<LeafletMap | undefined>(undefined);
  private readonly marker = signal<Marker | undefined>(undefined);

  constructor() {
    // Runs again when the choice, the marker or the map changes. Whichever comes last, a restored
    // choice or the map, the marker ends up in the right place.
    effect(() => {
      const choice = this.selectedLocation();
      const place =
        choice?.latitude != null && choice.longitude != null
          ? { lat: choice.latitude, lng: choice.longitude }
          : defaultLocation;
      // For none the marker is not removed but made invisible, and it waits at the default place
      // since that choice has no coordinates. With no choice yet it is visible there.
      this.marker()
        ?.setLatLng(place)
        .setOpacity(choice?.id === 'none' ? 0 : 1);
      const view = this.map();
      // The view moves just when the place lies outside it, and the zoom stays as it was.
      if (view && !view.getBounds().contains(place)) view.setView(place, view.getZoom());
    });
  }

  protected showMarker({ leaflet, map }: MapHandle): void {
    // The anchor is the middle of the lower edge, 20 across and 40 down, so the foot of the
    // picture and not its centre stands on the place.
    const icon = leaflet.divIcon({
      html: ring,
      className: 'custom-current-location-icon',
      iconSize: [40, 40],
      iconAnchor: [20, 40],
    });
    const options = { icon, interactive: false, keyboard: false, zIndexOffset: 500 };
    this.map.set(map);
    // The default place is a mere start. Setting the signal wakes the effect, which moves the
    // marker to the current choice.
    this.marker.set(leaflet.marker(defaultLocation, options).addTo(map));
  }

  protected addressSelected(suggestion: AddressData): void {
    const { latitude, longitude, city } = suggestion;
    // Without coordinates there is nothing to show on the map or to send, so the suggestion is
    // passed over without a message.
    if (!latitude || !longitude) return;
    const orgCity = this.organisation().address?.city;
    // The towns are compared when both are known. If either is missing, the suggestion is
    // accepted.
    if (orgCity && city && !isSameCity(orgCity, city)) {
      const names = { addressCity: city, orgCity };
      this.messages.error(this.translate.instant('location-selection.address-wrong-city', names));
      // Empties the field without telling valueChanges, so the search does not hear of it.
      this.searchControl.setValue('', { emitEvent: false });
      return;
    }
    const originalAddressData = describePicked(suggestion);
    const address = originalAddressData.formattedAddress;
    // The choice is set before nextStep is emitted, so whoever moves on finds it already in the
    // model.
    this.selectedLocation.set({ id: 'manual', address, latitude, longitude, originalAddressData });
    this.nextStep.emit();
  }

  /** Offered only in the town itself; whoever refuses a position simply has one choice less. */
  private findActualLocation(): Observable<RequestLocationOption> {
    // The bounds are looked at when a position arrives and are not waited for.
    return readBrowserPosition(inject(WINDOW)).pipe(
      filter((position) => !!position && !!this.organisation().bounds),
      switchMap((position) => {
        // The filter has already turned away an empty position, but the type does not show it,
        // hence the cast.
        const { latitude, longitude } = (position as GeolocationPosition).coords;
        return this.service.getAddressFromCoordinates(latitude, longitude).pipe(
          map((answer): RequestLocationOption => {
            const originalAddressData = parseAddress(answer);
            const address = originalAddressData?.formattedAddress;
            return { id: 'actual', address, latitude, longitude, originalAddressData };
          }),
        );
      }),
      filter(({ originalAddressData }) => this.isInTown(originalAddressData)),
      catchError(() => EMPTY),
    );
  }

  /**
   * Takes undefined as well, since the answer of the position lookup may parse to nothing.
   */
  private isInTown(address: { city?: string } | undefined): boolean {
    return isSameCity(address?.city, this.organisation().address?.city);
  }
}

/*
 * Reads zones, durations, promotions and vehicles from the parking vendor, and books, announces,
 * pays and releases parkings there. Subscribing to getZone stores a user and an organisation in
 * two public fields, and the later zone, promotion and release addresses are built from these, so
 * it has to run first. Checkout and booking take the user from the checkout record instead.
 * Records that may carry numbers as texts pass through the readers, while calls that only need a
 * yes accept an answer that is no JSON.
 */
import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { Sessions } from '@core/services/auth/session';
import { selectOrganisation } from '@core/store/global/global.selectors';
import { selectProfile } from '@core/store/user/user.selectors';
import { environment } from '@environments';
import type { PaymentMethodType, TransactionType, UserProfile } from '@models';
import { Store } from '@ngrx/store';
import { defer, map, type Observable } from 'rxjs';
import { fromFetch } from 'rxjs/fetch';
import { atTownTime } from '../town-time';
import { buildPayment, type ParkingPayment } from './payment-request';
import { formType, vendorToken, vendorUrl, whateverItSays, withoutCards } from './vendor-http';
import { readPromo, readUser, readVehicle, readZone, readZoneInfo } from './vendor-numbers';
import type {
  Durations,
  FreeNow,
  ParkingCheckout,
  ParkingUser,
  ParkingZone,
  PromoInfo,
  Vehicle,
  ZoneInfo,
} from './vendor-records';

/** Whom a purchase belongs to, and in which town. */
interface Buyer {
  user: string;
  organisationName: string;
}

/** Street parking at the parking vendor. */
@Injectable({ providedIn: 'root' })
export class VeskPermitsService {
  private readonly http = inject(HttpClient);
  private readonly store = inject(Store);
  private readonly sessions = inject(Sessions);
  private readonly profile = this.store.selectSignal(selectProfile);
  private readonly organisation = this.store.selectSignal(selectOrganisation);
  private readonly isNativePlatform = Capacitor.isNativePlatform();

  /** Whose zones were read last. */
  organisationName = '';
  /**
   * Within this class only getZone writes these two fields. They don't follow a later change of
   * profile or organisation until the zones are read again.
   */
  user = '';

  getZone(): Observable<ParkingZone[]> {
    // Deferred so that the profile and the organisation are read at each subscription, not when
    // the method is called.
    return defer(() => {
      this.organisationName = this.organisation().name ?? '';
      this.user = this.profile()?.id ?? '';
      return this.http
        .get<ParkingZone[]>(vendorUrl`${this.user}/organisation/${this.organisationName}/parking/zone`)
        .pipe(map((zones) => zones.map(readZone)));
    });
  }

  getZoneInfo(zone: string): Observable<ZoneInfo> {
    // The address is fixed when the method is called, not on subscription, so a call made before
    // getZone was subscribed to keeps the old user and organisation.
    return this.http
      .get<ZoneInfo>(vendorUrl`${this.user}/organisation/${this.organisationName}/parking/zone/${zone}/`)
      .pipe(map(readZoneInfo));
  }

  /** The university sells durations for a plate. */
  getZoneInfoQora(zone: string, plate: string): Observable<Durations> {
    return this.http.get<Durations>(
      vendorUrl`${this.user}/organisation/${this.organisationName}/parking/zone/${zone}/${plate}`,
    );
  }

  getDailySchedule(language: string, zone: string, start: number): Observable<Durations | FreeNow> {
    // URLSearchParams does the encoding here. The vendor gets whole seconds: a start of 1999
    // milliseconds is sent as 1.
    const params = new URLSearchParams({
      action: 'getDailySchedule',
      lang: language,
      zone,
      time: String(Math.floor(start / 1000)),
    });
    return this.http.get<Durations | FreeNow>(`${environment.PARKING_API_URL}?${params}`);
  }

  /**
   * How often the citizen has parked in the zone today: residents park free once. The vendor takes this question
   * without the headers that the program's other requests carry.
   */
  checkSalesOfToday(zone: string): Observable<number> {
    const params = new URLSearchParams({
      action: 'checkSalesOfToday',
      fNuvikIdentifiant: this.user,
      fThisMorning: String(atTownTime(Date.now(), '00:00:01')),
      fzone: zone,
    });
    // fromFetch goes past HttpClient and so past its interceptors. It still sends only on
    // subscription and aborts when the subscriber leaves.
    return fromFetch(`${environment.PARKING_API_URL}?${params}`, {
      // Reading the body inside the selector keeps it under the same abort as the request.
      selector: async (response) => {
        // fetch resolves for an error status too, so without this check a refusal would be read as
        // a count.
        if (!response.ok) throw new Error(`The sales of today cannot be read: ${response.status}`);
        return Number(((await response.json()) as { count: number | string }).count);
      },
    });
  }

  newGetUser(profile: UserProfile): Observable<ParkingUser> {
    // Built from the given profile and the current organisation rather than the stored fields, so
    // it works before any zones were read.
    return this.http
      .post<ParkingUser>(
        vendorUrl`${profile.id}/organisation/${this.organisation().name ?? ''}`,
        JSON.stringify(withoutCards(profile)),
        { headers: { ...formType, ...vendorToken } },
      )
      .pipe(map(readUser));
  }

  getVehicles(user: string): Observable<Vehicle[]> {
    return this.http
      .get<Vehicle[]>(vendorUrl`${user}/vehicle`)
      .pipe(map((vehicles) => vehicles.map(readVehicle)));
  }

  checkPromo(code: string): Observable<PromoInfo> {
    // The vendor wraps the promotion in a message member, which is taken off before the numbers
    // are read.
    return this.http
      .get<{ message: PromoInfo }>(
        vendorUrl`${this.user}/organisation/${this.organisationName}/parking/promo/${code}`,
      )
      .pipe(map(({ message }) => readPromo(message)));
  }

  /** Announces a parking whose payment by card follows. */
  checkOut(checkout: ParkingCheckout, organisationName = this.organisationName): Observable<unknown> {
    return defer(() => {
      // Held on subscription, so the token belongs to whoever is signed in when the checkout
      // starts.
      const session = this.sessions.hold();
      // Written anew each time the request is sent: after a renewal it needs the new token.
      const data = {
        ...checkout,
        // Has to stay a getter on an object that is passed on as it is. HttpClient serialises the
        // body when it sends, so a repeated request reads the token again; spreading or
        // stringifying the data earlier would freeze the old one.
        get token() {
          return session.accessToken;
        },
      };
      // Without an explicit Content-Type, HttpClient would label an object body as JSON.
      return this.http
        .post(`${this.permitUrl(checkout, organisationName)}/checkout`, { data }, { headers: formType })
        .pipe(whateverItSays());
    });
  }

  /** Books a parking that needs no card. */
  addPermit(checkout: ParkingCheckout, organisationName = this.organisationName): Observable<unknown> {
    // Goes out under the program's own token and has no citizen token in its body, so the body can
    // be written in advance.
    return this.http
      .post(this.permitUrl(checkout, organisationName), JSON.stringify({ data: checkout }), {
        headers: { ...formType, ...vendorToken },
      })
      .pipe(whateverItSays());
  }

  /** Charges the card. Sent with the citizen's own sign-in, which is refreshed when it has expired. */
  sendBackEndPayment(
    transactionType: TransactionType,
    paymentMethodType: PaymentMethodType,
    payment: ParkingPayment,
    { user, organisationName }: Buyer = this,
  ): Observable<unknown> {
    // The default buyer is the service itself, whose two public fields fit the type. Pass a buyer
    // when zones may have been read for someone else since the purchase began. Unlike a payment at
    // the gateway, this payload carries no transactionId.
    const payload = {
      ...buildPayment(transactionType, paymentMethodType, payment),
      mobileCheck: this.isNativePlatform,
    };
    return this.http
      .post(vendorUrl`${user}/organisation/${organisationName}/payment`, JSON.stringify({ payload }), {
        headers: formType,
      })
      .pipe(whateverItSays());
  }

  releasePermit({ zone, id }: { zone: string; id: number }): Observable<unknown> {
    return this.http
      .delete(
        vendorUrl`${this.user}/organisation/${this.organisationName}/parking/zone/${zone}/permit/${id}`,
        { headers: { ...formType, ...vendorToken } },
      )
      .pipe(whateverItSays());
  }

  /**
   * The user and the zone come from the checkout, so the address matches the record being sent
   * even if the stored user has changed since.
   */
  private permitUrl(
    { fNuvikIdentifiant: user, fLocalisationTxt: zone }: ParkingCheckout,
    organisationName: string,
  ): string {
    return vendorUrl`${user}/organisation/${organisationName}/parking/zone/${zone}/permit`;
  }
}

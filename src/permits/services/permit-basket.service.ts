import { HttpClient } from '@angular/common/http';
import { computed, inject, Injectable, signal } from '@angular/core';
import { Sessions } from '@core/services/auth/session';
import { BasketReservation } from '@core/services/payment/basket-reservation';
import { whateverItSays } from '@features/parking';
import type { UserProfile } from '@models';
import { map, type Observable, Subject, tap } from 'rxjs';
import type {
  BasketAddRequest,
  BasketItem,
  BasketLine,
  PermitPaymentOption,
  PermitRenewalInfo,
} from '../permit-records';
import { toBasketItem } from '../permit-rules';
import { PermitPaymentService } from '../payment/permit-payment.service';
import {
  askForPermits,
  type PermitOrder,
  permitUrl,
  sendAction,
  sendOrder,
  type VendorAction,
  withQuery,
} from './permit-endpoint';

/** What the vendor knows a citizen by who has no basket. */
const noBasket = 'none';

/** The permit basket at the vendor, and what the citizen chose for it, until the permit page is left. */
@Injectable({ providedIn: 'root' })
export class PermitBasketService {
  private readonly http = inject(HttpClient);
  private readonly sessions = inject(Sessions);
  private readonly reservation = inject(BasketReservation);
  private readonly payments = inject(PermitPaymentService);

  organisation = '';
  nuvikID = '';
  /** The vendor's reference of the basket. */
  basketSession = noBasket;
  comment?: string;
  company = '';
  PaymentOption?: PermitPaymentOption | '';
  /** The number of payroll instalments. */
  prelevement?: string | 0;
  qoraEmployee = false;
  /** 1 once the university has checked the citizen's account. */
  qoraCheck = 0;

  private readonly lines = signal<readonly BasketItem[]>([]);
  readonly basket = this.lines.asReadonly();
  readonly price = computed(() => this.lines().reduce((sum, { price }) => sum + price, 0));

  private isKept = false;

  private readonly endings = new Subject<void>();
  /** The basket was ordered or left to the town, here or in another tab. */
  readonly ended$ = this.endings.asObservable();

  constructor() {
    // The citizen may have left the page, or begun another basket meanwhile.
    this.payments.ended$.subscribe(({ subject, authorization }) => {
      if (subject !== this.subject || authorization !== this.basketSession) return;
      this.forgetLines();
      this.endings.next();
    });
  }

  /** Names the basket among what is paid. */
  get subject(): string {
    return this.subjectOf('basket');
  }

  /** Names something that the citizen pays here, apart from what others pay or is paid in another town. */
  subjectOf(purchase: string): string {
    return `${purchase} of ${this.nuvikID} at ${this.organisation}`;
  }

  isOwn(subject: string): boolean {
    return subject.endsWith(this.subjectOf(''));
  }

  /** Begins a visit of the permit page, which finds what was kept for it. */
  open(profile: UserProfile, organisation: string): void {
    if (this.nuvikID !== profile.id || this.organisation !== organisation || !this.isHeld())
      this.destroyBasket();
    this.isKept = false;
    this.nuvikID = profile.id;
    this.userProfile = profile;
    this.organisation = organisation;
    // After a reload, or in another tab, an order that is open is all that still knows its basket.
    this.basketSession = this.payments.orderOf(this.subject)?.authorization ?? this.basketSession;
  }

  /** Lets the citizen leave the page and come back to the same basket. */
  keep(): void {
    this.isKept = true;
  }

  /** Ends the visit, but for a basket that is being paid or was asked to be kept. */
  leave(): void {
    if (!this.isHeld()) this.destroyBasket();
  }

  private isHeld(): boolean {
    return this.isKept || this.payments.isOpen(this.subject);
  }

  /** The first linked account alone makes an employee. */
  set userProfile({ linkedAccounts }: UserProfile) {
    if (linkedAccounts?.[0]?.role === 'Employee') this.qoraEmployee = true;
  }

  /** The end of the reservation in milliseconds since the epoch, 0 when nothing is reserved. */
  get dateExpiration(): number {
    return this.reservation.getDateExp();
  }

  set dateExpiration(end: number) {
    this.reservation.dateExpiration = end;
  }

  getBasket(): Observable<BasketItem[]> {
    return this.post<Record<string, BasketLine>>(
      { action: 'getTheBasket', userID: this.nuvikID },
      this.basketSession,
    ).pipe(
      this.sessions.hold().untilEnded(),
      map((lines) => Object.values(lines).map(toBasketItem)),
      tap((lines) => this.lines.set(lines)),
    );
  }

  /** The first line opens a basket, which belongs to whoever added it. */
  addToBasket({ PromoID, plate, options, files }: BasketAddRequest): Observable<unknown> {
    const form = new FormData();
    form.append('actions', 'addItem');
    form.append('PromoID', String(PromoID));
    form.append('userID', this.nuvikID);
    form.append('fVehicules', plate);
    form.append('basketSession', this.basketSession);
    form.append('options', String(options));
    files?.forEach((file, index) => form.append(`file_${index}`, file, file.name));
    return this.http.post<{ session: string | number }>(permitUrl(this.organisation), form).pipe(
      this.sessions.hold().untilEnded(),
      tap(({ session }) => (this.basketSession = String(session))),
    );
  }

  /** The line stays until the vendor has removed it. */
  deleteBasketItem(line: BasketItem): Observable<readonly BasketItem[]> {
    return this.get({
      action: 'addItem',
      PromoID: line.PromoID,
      ID: line.id,
      fQte: '-1',
      fVehicules: line.plate,
      basketSession: this.basketSession,
    }).pipe(
      map(() => {
        this.lines.update((lines) => lines.filter(({ id }) => id !== line.id));
        return this.lines();
      }),
    );
  }

  /** Forgets the basket at once; the vendor does when the answer is listened to. */
  clearBasket(): Observable<unknown> {
    const session = this.basketSession;
    this.forgetLines();
    return this.tell({ action: 'clearBasket', session });
  }

  /** Announces the order; it goes on without an answer. */
  checkOut(): void {
    this.tell({ action: 'checkOut', userID: 1 }, this.basketSession).subscribe({
      error: (failure: unknown) => console.error('The order could not be announced', failure),
    });
  }

  /** The order as it stands at the call. */
  finalize(): PermitOrder {
    return this.toOrder(
      {
        action: 'paymentAccepted',
        userID: this.nuvikID,
        comment: this.comment,
        company: this.company,
        paymentOption: this.PaymentOption,
        prelevement: this.prelevement,
        periode: this.lines()[0]?.periode,
      },
      this.basketSession,
      this.lines().map(({ name }) => ({ name })),
    );
  }

  checkOutWaitingList(permitID: number | string, status: 5 | 6): PermitOrder {
    return this.toOrder({ action: 'checkOutWaitingList', permitID, status }, String(permitID));
  }

  qoraeCheck(): void {
    this.tell({ action: 'checkQORAverif', userID: this.nuvikID }).subscribe({ error: () => undefined });
  }

  getPermitRenewalInfo(permitID: number | string): Observable<PermitRenewalInfo> {
    return this.post({ action: 'getPermitRenewalInfo', permitID });
  }

  /** Answers the sub-group of the renewal. */
  addRenewPermitToBasket(permitID: number | string): Observable<number | undefined> {
    return this.post<number | string | null>({ action: 'addRenewPermitToBasket', permitID }).pipe(
      map((group) => (group === null ? undefined : Number(group))),
    );
  }

  addRenewPermit(permitID: number | string): PermitOrder {
    const { PaymentOption: paymentOption, prelevement } = this;
    return this.toOrder({ action: 'addRenewPermit', permitID, paymentOption, prelevement });
  }

  addVehicule(permitID: number | string, vehicule: number): Observable<unknown> {
    return this.get({ action: 'addVehicule', id: this.nuvikID, vehicule, permitID });
  }

  deleteVehicule(permitID: number | string, vehicule: number): Observable<unknown> {
    return this.get({ action: 'removeVehicule', id: this.nuvikID, vehicule, permitID });
  }

  /** Forgets all but the citizen. */
  destroyBasket(): void {
    this.forgetLines();
    this.comment = '';
    this.company = '';
    this.PaymentOption = '';
    this.prelevement = 0;
    this.organisation = '';
    this.qoraCheck = 0;
    this.qoraEmployee = false;
  }

  private forgetLines(): void {
    this.lines.set([]);
    this.basketSession = noBasket;
    this.dateExpiration = 0;
  }

  private get(members: Record<string, string | number>): Observable<unknown> {
    return this.http.get(withQuery(permitUrl(this.organisation), members)).pipe(whateverItSays());
  }

  private tell(params: VendorAction['params'], authorization?: string): Observable<unknown> {
    return sendOrder(this.http, this.toAction(params, authorization));
  }

  private post<Answer>(params: VendorAction['params'], authorization?: string): Observable<Answer> {
    return sendAction(this.http, this.toAction(params, authorization));
  }

  private toOrder(
    params: VendorAction['params'],
    authorization?: string,
    lines: PermitOrder['lines'] = [],
  ): PermitOrder {
    const permits = askForPermits(this.nuvikID, this.organisation);
    return { ...this.toAction(params, authorization), lines, permits };
  }

  private toAction(params: VendorAction['params'], authorization?: string): VendorAction {
    return { url: permitUrl(this.organisation), params, authorization };
  }
}

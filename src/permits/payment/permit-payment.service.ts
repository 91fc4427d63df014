import { HttpClient, HttpErrorResponse } from '@angular/common/http';
import { inject, Injectable, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { type Session, Sessions } from '@core/services/auth/session';
import { ClassicUserSubscriptionService } from '@core/services/classic-user-subscription/classic-user-subscription.service';
import { isRefusal, wasSent } from '@core/services/failure';
import { MessageService } from '@core/services/message/message.service';
import { CheckoutService, isDeclined } from '@core/services/payment/checkout.service';
import { patience } from '@core/services/payment/paid-memory';
import type { PaymentDialogHandle } from '@core/services/payment/payment.service';
import { Underway } from '@core/services/underway';
import { UserReceiptsService } from '@core/services/user-receipts/user-receipts.service';
import { WINDOW } from '@core/services/window';
import { type ParkingPayment, VeskPaymentService } from '@features/parking';
import { type Page, PaymentMethodType, type PaymentSubmission, type Receipt, TransactionType } from '@models';
import { TranslateService } from '@ngx-translate/core';
import {
  AsyncSubject,
  catchError,
  defer,
  EMPTY,
  exhaustMap,
  expand,
  filter,
  finalize,
  forkJoin,
  fromEvent,
  map,
  type Observable,
  of,
  reduce,
  Subject,
  switchMap,
  tap,
  throwError,
  timeout,
} from 'rxjs';
import type { Permit, PermitsAnswer } from '../permit-records';
import { hasArrived, isByCard, isPermitPayment, permitsOf } from '../permit-rules';
import { type PermitOrder, sendAction, sendOrder } from '../services/permit-endpoint';

interface Purchase {
  /** The basket, or one permit: names what is ordered until the vendor has the order. */
  subject: string;
  payment: Omit<ParkingPayment, 'reference' | 'retainCard'>;
  order: PermitOrder;
}

/** What a citizen reads about an order that has not come to its end. */
const notices = {
  /** The card may have been charged. */
  paying: 'user-permit.paymentUnknown',
  /** It was, and the vendor does not know yet. */
  paid: 'user-permit.unconfirmed',
  /** The vendor still does not know after another try. */
  stuck: 'user-permit.contactTown',
  /** Needs no card; the vendor may have it. */
  ordering: 'user-permit.orderUnknown',
};

interface OpenOrder {
  stage: keyof typeof notices;
  order: PermitOrder;
  /** When the request was sent that may still be under way, or given up after a long wait. */
  sentAt: number;
  total: number;
  /** What there was before: what is new since then is told apart without trust in anybody's clock. */
  payments: number;
  permits: string[];
}

/** An order that nobody has to go on with: the vendor has it, or the citizen has left it to the town. */
interface EndedOrder {
  stage: 'ordered' | 'abandoned';
  authorization?: string;
  endedAt: number;
  isByCard: boolean;
}

const isEnded = (order: OpenOrder | EndedOrder): order is EndedOrder => 'endedAt' in order;

/** How many permit payments of an amount there are after one. The receipts may not show it yet. */
interface Charged {
  total: number;
  payments: number;
}

/** Among what was paid a moment ago. */
const cartName = 'permits';

const prefix = 'PERMIT_ORDER ';

/** A failure with words of its own; the message is their key. */
class Setback extends Error {}

/** Nobody can tell what became of the request. */
const lost = new HttpErrorResponse({ status: 0 });

/**
 * Orders permits: charges the card, where one is needed, then tells the vendor. Charges are never repeated: when an
 * answer is missing, the citizen's payments and permits show what became of the request. All goes on when its page is
 * left, and what is open is known in every tab.
 */
@Injectable({ providedIn: 'root' })
export class PermitPaymentService {
  private readonly http = inject(HttpClient);
  private readonly sessions = inject(Sessions);
  private readonly gateway = inject(VeskPaymentService);
  private readonly checkout = inject(CheckoutService);
  private readonly receipts = inject(UserReceiptsService);
  private readonly subscriptions = inject(ClassicUserSubscriptionService);
  private readonly messages = inject(MessageService);
  private readonly translate = inject(TranslateService);

  /** Phones close the program, and citizens the tab of a payment that takes long. */
  private readonly storage = inject(WINDOW).localStorage;
  /** Counts what was written there. */
  private readonly writes = signal(0);
  private readonly running = new Underway();

  private readonly endings = new Subject<EndedOrder & { subject: string; isElsewhere: boolean }>();
  /** Orders that end, here or in another tab. */
  readonly ended$ = this.endings.asObservable();

  constructor() {
    fromEvent<StorageEvent>(inject(WINDOW), 'storage')
      .pipe(
        filter(({ key }) => !!key?.startsWith(prefix)),
        takeUntilDestroyed(),
      )
      .subscribe(({ key, newValue }) => {
        this.writes.update((count) => count + 1);
        const order = newValue && (JSON.parse(newValue) as OpenOrder | EndedOrder);
        if (key && order && isEnded(order))
          this.endings.next({ ...order, subject: key.slice(prefix.length), isElsewhere: true });
      });
  }

  /** From the moment when it is sent until its end is known: what is ordered must not change. */
  isOpen(subject: string): boolean {
    return this.find(subject) !== undefined;
  }

  isRunning(subject: string): boolean {
    return this.running.has(subject);
  }

  stageOf(subject: string): OpenOrder['stage'] | undefined {
    return this.find(subject)?.stage;
  }

  /** Says what got stuck, as the key of a text. */
  noticeOf(subject: string): string | undefined {
    return this.isRunning(subject) ? undefined : this.obstacleOf(subject);
  }

  orderOf(subject: string): PermitOrder | undefined {
    return this.find(subject)?.order;
  }

  /** Takes what the checkout dialog submits; emits once the vendor has the order. */
  pay({ subject, payment, order }: Purchase, dialog: PaymentDialogHandle): Observable<unknown> {
    const session = this.sessions.hold();
    const order$ = dialog.submit.pipe(
      exhaustMap((submission) =>
        this.begin(subject, 'paying', order, session, payment.totalAmount).pipe(
          switchMap((open) =>
            this.charge(subject, open, payment, submission, session).pipe(
              switchMap(() => this.confirmPaid(subject, open, session)),
            ),
          ),
          this.running.mark(subject),
          finalize(dialog.close),
        ),
      ),
    );
    return this.tell(subject, order$, session);
  }

  /** Orders what needs no card. */
  order(subject: string, order: PermitOrder): Observable<unknown> {
    const session = this.sessions.hold();
    const order$ = this.begin(subject, 'ordering', order, session).pipe(
      switchMap((open) =>
        this.sendOnce(subject, sendOrder(this.http, order), this.hasArrived(open, session), session),
      ),
      tap(() => this.end(subject, 'ordered', order)),
      this.running.mark(subject),
    );
    return this.tell(subject, order$, session);
  }

  /** Finds out what became of an open order, and tells the vendor of one that was paid. Charges nothing. */
  confirm(subject: string): Observable<unknown> {
    const open = this.find(subject);
    if (!open) return EMPTY;
    const session = this.sessions.hold();
    return this.tell(subject, this.goOn(subject, open, session).pipe(this.running.mark(subject)), session);
  }

  /** Leaves an order that the vendor does not take to the citizen and the town. */
  abandon(subject: string): void {
    const open = this.find(subject);
    if (open) this.end(subject, 'abandoned', open.order);
  }

  /** Takes note of what there is before anything is sent. */
  private begin(
    subject: string,
    stage: OpenOrder['stage'],
    order: PermitOrder,
    session: Session,
    total = 0,
  ): Observable<OpenOrder> {
    return forkJoin({
      payments: total ? this.countPayments(total, session) : of(0),
      found: this.readPermits(order, session),
    }).pipe(
      map(({ payments, found }) => {
        // Another tab may have begun: its order is settled first.
        if (this.isOpen(subject)) throw lost;
        const permits = found.map(({ id }) => String(id));
        // Another tab or device was faster.
        if (this.isOrdered(subject, order) || hasArrived(order, permits, found))
          throw new Setback('user-permit.alreadyOrdered');
        const recent = this.checkout
          .recentlyPaid<Charged>(cartName, session)
          .filter((charged) => charged.total === total)
          .map((charged) => charged.payments);
        return { stage, order, total, sentAt: Date.now(), payments: Math.max(payments, ...recent), permits };
      }),
      tap((open) => this.remember(subject, open)),
    );
  }

  private charge(
    subject: string,
    open: OpenOrder,
    payment: Purchase['payment'],
    { token, retainCard }: PaymentSubmission,
    session: Session,
  ): Observable<unknown> {
    const payment$ = defer(() =>
      this.gateway.sendPayment(TransactionType.PARKING_PERMIT, PaymentMethodType.CREDIT_CARD, {
        ...payment,
        reference: token,
        retainCard,
      }),
    );
    return this.sendOnce(subject, payment$, this.wasCharged(subject, open, session), session).pipe(
      catchError(() => throwError(() => new Setback('user-parking.paymentFail'))),
      tap(() => {
        const { total, payments } = open;
        this.checkout.rememberPaid(cartName, { total, payments: payments + 1 } satisfies Charged, session);
        if (retainCard && session.isCurrent()) this.subscriptions.refreshProfile();
      }),
    );
  }

  /** Without a clear answer it looks whether the request was carried out; the order stays open while nobody knows. */
  private sendOnce(
    subject: string,
    request$: Observable<unknown>,
    wasDone$: Observable<boolean>,
    session: Session,
  ): Observable<unknown> {
    return this.send(request$, session).pipe(
      catchError((failure: unknown) => {
        if (isDeclined(failure) || !wasSent(failure)) return throwError(() => failure);
        return wasDone$.pipe(
          catchError(() => throwError(() => lost)),
          switchMap((wasDone) => (wasDone ? of(undefined) : throwError(() => failure))),
        );
      }),
      tap({
        error: (failure: unknown) => {
          const open = this.find(subject);
          // A server that failed may have done so halfway, and one that is slow shows late what it did.
          if (isRefusal(failure) || !wasSent(failure)) this.remember(subject, undefined);
          else if (open) this.remember(subject, { ...open, sentAt: Date.now() });
        },
      }),
    );
  }

  private goOn(subject: string, open: OpenOrder, session: Session): Observable<unknown> {
    switch (open.stage) {
      case 'paying':
        return this.wasCharged(subject, open, session).pipe(
          switchMap((wasCharged) =>
            wasCharged
              ? this.confirmPaid(subject, open, session)
              : this.giveBack(subject, open, 'user-permit.paymentMissing'),
          ),
        );
      case 'ordering':
        return this.hasArrived(open, session).pipe(
          switchMap((hasArrived) =>
            hasArrived ? of(undefined) : this.giveBack(subject, open, 'user-permit.orderMissing'),
          ),
          tap(() => this.end(subject, 'ordered', open.order)),
        );
      default:
        return this.confirmPaid(subject, open, session);
    }
  }

  /** After the first try the vendor may have the order already: its answer can get lost like any other. */
  private confirmPaid(subject: string, open: OpenOrder, session: Session): Observable<unknown> {
    // Another tab may have found the charge before its answer came.
    if (this.isOrdered(subject, open.order)) return of(undefined);
    // At the first one, a permit that is new is that of an order before, which the vendor shows late.
    const isFirst = this.stageOf(subject) === 'paying';
    this.remember(subject, { ...open, stage: open.stage === 'paying' ? 'paid' : 'stuck' });
    if (isFirst) this.claimReceipt(open);
    return (isFirst ? of(false) : this.hasArrived(open, session)).pipe(
      switchMap((hasArrived) =>
        hasArrived ? of(undefined) : this.send(sendOrder(this.http, open.order), session),
      ),
      tap(() => this.end(subject, 'ordered', open.order)),
    );
  }

  /**
   * Receipts differ in their amount only: the citizen's payments in doubt must not take this one's for theirs. One that
   * began with more receipts has counted it already.
   */
  private claimReceipt({ total, payments, order }: OpenOrder): void {
    for (const key of Object.keys(this.storage).filter((name) => name.startsWith(prefix))) {
      const subject = key.slice(prefix.length);
      const other = this.find(subject);
      if (other?.stage !== 'paying' || other.total !== total || other.payments > payments) continue;
      if (JSON.stringify(other.order.permits) === JSON.stringify(order.permits))
        this.remember(subject, { ...other, payments: other.payments + 1 });
    }
  }

  /** What is not found may still come, for as long as somebody could be at work on it. */
  private giveBack(subject: string, { sentAt }: OpenOrder, text: string): Observable<never> {
    if (Date.now() - sentAt < patience) return throwError(() => lost);
    this.remember(subject, undefined);
    return throwError(() => new Setback(text));
  }

  private wasCharged(subject: string, open: OpenOrder, session: Session): Observable<boolean> {
    return this.countPayments(open.total, session).pipe(
      // Another payment may have claimed a receipt meanwhile.
      map((count) => count > (this.find(subject) ?? open).payments),
    );
  }

  private hasArrived({ order, permits }: OpenOrder, session: Session): Observable<boolean> {
    return this.readPermits(order, session).pipe(map((found) => hasArrived(order, permits, found)));
  }

  /** The permit payments of that amount. */
  private countPayments(total: number, session: Session): Observable<number> {
    const read = (page: number) => this.send(this.receipts.getUserReceipts(page, 50), session);
    return read(1).pipe(
      expand(({ hasNextPage }, index) => (hasNextPage ? read(index + 2) : EMPTY)),
      reduce<Page<Receipt>, Receipt[]>((all, { docs }) => [...all, ...docs], []),
      map((all) => all.filter((receipt) => isPermitPayment(receipt, total))),
      // A receipt that is new moves another one to the next page, which shows it again.
      map((found) => new Set(found.map((receipt) => receipt.created_at)).size),
    );
  }

  private readPermits({ permits }: PermitOrder, session: Session): Observable<Permit[]> {
    return this.send(sendAction<PermitsAnswer>(this.http, permits), session).pipe(map(permitsOf));
  }

  private send<Answer>(request$: Observable<Answer>, session: Session): Observable<Answer> {
    return session.send(request$).pipe(timeout(patience));
  }

  /** Goes on without its subscriber. The outcome is told to nobody but the citizen himself. */
  private tell(subject: string, order$: Observable<unknown>, session: Session): Observable<unknown> {
    const confirmed = new AsyncSubject<unknown>();
    order$.subscribe({
      next: (answer) => {
        if (session.isCitizenHere()) this.messages.success();
        confirmed.next(answer);
        confirmed.complete();
      },
      error: (failure: unknown) => {
        const text = this.obstacleOf(subject) ?? (failure instanceof Setback ? failure.message : undefined);
        if (session.isCitizenHere()) {
          if (text) this.messages.error(this.translate.instant(text) as string);
          else this.messages.failure(failure, 'user-permit.notOrdered');
        }
        confirmed.complete();
      },
      complete: () => confirmed.complete(),
    });
    return confirmed;
  }

  private obstacleOf(subject: string): string | undefined {
    const stage = this.stageOf(subject);
    return stage && notices[stage];
  }

  private end(subject: string, stage: EndedOrder['stage'], { authorization, params }: PermitOrder): void {
    const ended = { stage, authorization, endedAt: Date.now(), isByCard: isByCard(params) };
    this.remember(subject, ended);
    this.endings.next({ ...ended, subject, isElsewhere: false });
  }

  /** A basket is ordered once. Whether a single permit still is, the vendor shows after a while. */
  private isOrdered(subject: string, { authorization, params }: PermitOrder): boolean {
    const last = this.read(subject);
    if (last?.stage !== 'ordered' || last.authorization !== authorization) return false;
    return params['permitID'] === undefined || Date.now() - last.endedAt < patience;
  }

  private remember(subject: string, order: OpenOrder | EndedOrder | undefined): void {
    if (order) this.storage.setItem(prefix + subject, JSON.stringify(order));
    else this.storage.removeItem(prefix + subject);
    this.writes.update((count) => count + 1);
  }

  private find(subject: string): OpenOrder | undefined {
    const last = this.read(subject);
    return last && !isEnded(last) ? last : undefined;
  }

  private read(subject: string): OpenOrder | EndedOrder | undefined {
    this.writes();
    const stored = this.storage.getItem(prefix + subject);
    return stored ? (JSON.parse(stored) as OpenOrder | EndedOrder) : undefined;
  }
}

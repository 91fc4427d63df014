import { TestBed } from '@angular/core/testing';
import { PaymentMethodType, type Receipt, TransactionType } from '@models';
import { provideMockStore } from '@ngrx/store/testing';
import { provideTranslateService, TranslateService } from '@ngx-translate/core';
import type { UserOptions } from 'jspdf-autotable';
import english from '../../../assets/i18n/modules/user-receipts/en.json';
import french from '../../../assets/i18n/modules/user-receipts/fr.json';
import { ReceiptPrintService } from './receipt-print.service';

const noTime = '1970-01-01T00:00:00.000Z';
const localTime = (hours: number, minutes: number) => new Date(2024, 0, 5, hours, minutes).toISOString();

const receipt = (changes: Partial<Receipt>): Receipt => ({
  transactionType: TransactionType.PARKING,
  paymentMethodType: PaymentMethodType.CREDIT_CARD,
  items: [{ description: 'Zone 4', zone: '4', licensePlate: 'F42 KLM', amount: 4 }],
  organisation: 'Lorimont',
  created_at: localTime(15, 45),
  transactionSuccess: true,
  ...changes,
});

/** The rows as one reads them, whatever kind of space stands in amounts and times. */
const read = ({ head, body }: UserOptions) =>
  [...(head ?? []), ...(body ?? [])].map((row) => (row as string[]).join(' | ').replace(/\s/g, ' ').trim());

const setUp = (language: 'en' | 'fr' = 'en', tag = 'LORIMONT') => {
  TestBed.configureTestingModule({
    providers: [
      provideMockStore({ initialState: { auth: {}, global: { organisation: { tag } } } }),
      provideTranslateService(),
    ],
  });
  const translate = TestBed.inject(TranslateService);
  translate.setTranslation('en', english);
  translate.setTranslation('fr', french);
  translate.use(language);
  return TestBed.inject(ReceiptPrintService);
};

describe('ReceiptPrintService', () => {
  it.each([
    [TransactionType.PARKING, 'Parking receipt'],
    [TransactionType.PARKING_PLAN, 'Parking receipt'],
    [TransactionType.PARKING_PERMIT, 'Parking receipt'],
    [TransactionType.SUBSCRIPTION, 'Transaction details'],
    [TransactionType.CREDIT, 'Transaction details'],
    [TransactionType.DONATION, 'Transaction details'],
  ])('titles %s "%s"', (transactionType, title) => {
    expect(setUp().getHeader(receipt({ transactionType }))).toBe(title);
  });

  it('lists the parking period, and none where there was no time', () => {
    const service = setUp('fr');
    const item = { zone: '4', licensePlate: 'F42 KLM' };
    const rows = [
      'Article(s) |',
      'Stationnement sur la rue |',
      'Ville ou institution | Lorimont',
      'Zone du stationnement | 4',
      "Plaque d'immatriculation | F42 KLM",
    ];
    const period = { start: localTime(9, 5), end: localTime(15, 45) };
    expect(read(service.getItems(receipt({ items: [{ ...item, ...period }] })))).toEqual([
      ...rows,
      'Date | 2024-01-05',
      'Heure de début du stationnement | 09 h 05',
      'Heure de fin du stationnement | 15 h 45',
    ]);
    for (const missing of [{ start: noTime, end: noTime }, {}])
      expect(read(service.getItems(receipt({ items: [{ ...item, ...missing }] })))).toEqual(rows);
  });

  it('names street parking by the organisation that the citizen is in', () => {
    expect(read(setUp('en', 'QORA').getItems(receipt({})))[1]).toBe('daily permit |');
  });

  it('lists each subscription, and the city once', () => {
    const items = [{ description: 'Pool', code: 'POOL' }, { description: 'Tennis' }];
    expect(
      read(setUp().getItems(receipt({ transactionType: TransactionType.SUBSCRIPTION, items }))).slice(1),
    ).toEqual(['Pool (POOL) |', 'Tennis |', 'City or institution | Lorimont']);
  });

  it.each([
    [
      'a purchase with taxes, in French',
      'fr' as const,
      {
        receiptNumber: 'R-1',
        serviceFees: 0.25,
        subtotal: 1234.25,
        taxes: [{ name: 'TPS', taxNumber: '12 RT', amount: 61.71 }, { amount: 1 }],
        total: 1296.96,
      },
      [
        "Type de transaction | Facture d'achat",
        'Numéro de reçu | R-1',
        'Date et heure | 2024-01-05 15 h 45',
        'Zone 4 | 4,00 $',
        'Frais de service | 0,25 $',
        'Sous-total | 1 234,25 $',
        'TPS (12 RT) | 61,71 $',
        'Taxe | 1,00 $',
        'Prix total | 1 296,96 $',
      ],
    ],
    [
      'free parking, with its zeros',
      'en' as const,
      { paymentMethodType: PaymentMethodType.FREE, items: [], serviceFees: 0, subtotal: 0, total: 0 },
      [
        'Transaction type | Free',
        'Date and time | 2024-01-05, 3:45 p.m.',
        'Subtotal | $0.00',
        'Total price | $0.00',
      ],
    ],
    [
      'a refund at the counter',
      'en' as const,
      {
        transactionType: TransactionType.CREDIT,
        paymentMethodType: PaymentMethodType.COUNTER,
        items: [],
        total: 12,
      },
      ['Transaction type | Refund invoice', 'Date and time | 2024-01-05, 3:45 p.m.', 'Total price | $12.00'],
    ],
  ])('accounts for %s', (_, language, changes, rows) => {
    expect(read(setUp(language).getTransactionDetails(receipt(changes))).slice(1)).toEqual(rows);
  });
});

const round = (amount: number) => Math.round(amount * 100) / 100;

const hoursAgo = (hours: number) => new Date(Date.now() - hours * 3600 * 1000).toISOString();

/** The text by which the parking vendor says "no time". */
const noTime = '1970-01-01T00:00:00.000Z';

const taxed = (subtotal: number) => {
  const gst = round(subtotal * 0.05);
  const qst = round(subtotal * 0.09975);
  return {
    subtotal,
    taxes: [
      { name: 'TPS/GST', taxNumber: '12345 6789 RT0001', amount: gst },
      { name: 'TVQ/QST', taxNumber: '1234567890 TQ0001', amount: qst },
    ],
    total: round(subtotal + gst + qst),
  };
};

const paidWith = (cardType: string, lastDigits: string, number: number) => ({
  cardNumber: `**** **** **** ${lastDigits}`,
  cardType,
  transactionNumber: `T-${number}`,
  authorizationNumber: `A${number}`,
});

interface Seed {
  transactionType: string;
  paymentMethodType: string;
  organisation: string;
  items: Record<string, unknown>[];
  total: number;
  [key: string]: unknown;
}

const parking = (zone: string, licensePlate: string, start: string, end: string, amount: number) => ({
  name: '-',
  description: `Zone ${zone}`,
  zone,
  licensePlate,
  start,
  end,
  amount,
});

/** One of every kind, and more than a page of them; the newest first. */
export function seedReceipts(): Record<string, unknown>[] {
  const seeds: Seed[] = [
    {
      transactionType: 'PARKING',
      paymentMethodType: 'CREDIT_CARD',
      organisation: 'Lorimont',
      items: [parking('L-12', 'F42 KLM', hoursAgo(5), hoursAgo(3), 4)],
      serviceFees: 0.25,
      ...taxed(4.25),
      paymentDetails: paidWith('visa', '1111', 90211),
    },
    {
      transactionType: 'SUBSCRIPTION',
      paymentMethodType: 'CREDIT_CARD',
      organisation: 'Lorimont',
      items: [
        { name: 'Piscine – abonnement familial', description: 'Accès annuel', code: 'PIS-FAM', amount: 120 },
        { name: 'Tennis – été', description: 'Terrains extérieurs', code: 'TEN-ETE', amount: 45 },
      ],
      ...taxed(165),
      paymentDetails: paidWith('american_express', '0005', 90187),
    },
    {
      transactionType: 'CREDIT',
      paymentMethodType: 'CREDIT_CARD',
      organisation: 'Lorimont',
      items: [{ name: 'Tennis – été', description: 'Terrains extérieurs', code: 'TEN-ETE', amount: 45 }],
      total: 45,
      paymentDetails: paidWith('american_express', '0005', 90199),
    },
    {
      transactionType: 'PARKING',
      paymentMethodType: 'CREDIT_CARD',
      organisation: 'Lorimont',
      items: [parking('L-03', 'F42 KLM', hoursAgo(80), hoursAgo(79), 2)],
      ...taxed(2),
      transactionSuccess: false,
      paymentDetails: { cardNumber: '**** **** **** 0002', cardType: 'visa' },
    },
    {
      transactionType: 'DONATION',
      paymentMethodType: 'CREDIT_CARD',
      organisation: 'Banque alimentaire de Lorimont',
      items: [{ name: 'Banque alimentaire', description: 'Don du mois', amount: 25 }],
      total: 25,
      paymentDetails: paidWith('master', '4444', 90102),
    },
    {
      transactionType: 'TICKET',
      paymentMethodType: 'CREDIT_CARD',
      organisation: 'Lorimont',
      items: [{ name: 'Cinéma en plein air', description: '2 billets', amount: 16 }],
      ...taxed(16),
      paymentDetails: paidWith('visa', '1111', 90077),
    },
    {
      transactionType: 'PARKING_PLAN',
      paymentMethodType: 'CREDIT_CARD',
      organisation: 'Tessaloup',
      items: [
        {
          name: 'Forfait 20 heures',
          description: 'Stationnement prépayé',
          start: noTime,
          end: noTime,
          amount: 30,
        },
      ],
      ...taxed(30),
      taxes: [{ taxNumber: '12345 6789 RT0001', amount: 4.49 }],
      paymentDetails: paidWith('diners_club', '5904', 90051),
    },
    {
      transactionType: 'PARKING',
      paymentMethodType: 'PREPAID',
      organisation: 'Tessaloup',
      items: [parking('1187', '', hoursAgo(260), hoursAgo(258), 0)],
      subtotal: 0,
      total: 0,
      paymentDetails: { cardNumber: '-' },
    },
    {
      transactionType: 'PARKING',
      paymentMethodType: 'FREE',
      organisation: 'Orlac',
      items: [parking('Centre', 'F42 KLM', hoursAgo(330), hoursAgo(328), 0)],
      subtotal: 0,
      taxes: [],
      total: 0,
    },
    {
      transactionType: 'PARKING_PERMIT',
      paymentMethodType: 'CREDIT_CARD',
      organisation: 'Université de Tessaloup',
      items: [
        { name: 'Permis journalier', description: 'Stationnement P3', licensePlate: 'F42 KLM', amount: 9 },
      ],
      ...taxed(9),
      paymentDetails: paidWith('discover', '1117', 90013),
    },
    {
      transactionType: 'SUBSCRIPTION',
      paymentMethodType: 'COUNTER',
      organisation: 'Kestrin',
      items: [{ name: '', description: 'Carte de plage', code: 'PLA-24', amount: 12 }],
      total: 12,
      receiptNumber: undefined,
    },
    {
      transactionType: 'CREDIT',
      paymentMethodType: 'COUNTER',
      organisation: 'Kestrin',
      items: [{ name: 'Carte de plage', description: 'Remboursement', amount: 12 }],
      total: 12,
    },
    ...Array.from({ length: 14 }, (_, index) => ({
      transactionType: 'PARKING',
      paymentMethodType: 'CREDIT_CARD',
      organisation: 'Lorimont',
      items: [
        parking(
          `L-${index + 1}`,
          'F42 KLM',
          hoursAgo(700 + index * 90),
          hoursAgo(699 + index * 90),
          2 + index * 0.5,
        ),
      ],
      ...taxed(2 + index * 0.5),
      paymentDetails: paidWith('visa', '1111', 89900 - index),
    })),
  ];
  return seeds.map((seed, index) => ({
    receiptNumber: `R-${204500 - index}`,
    created_at: hoursAgo(5 + index * 55),
    transactionSuccess: true,
    ...seed,
  }));
}

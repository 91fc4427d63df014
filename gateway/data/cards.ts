import { text, type Text } from '../values/text';

export interface CardConfiguration {
  type: string;
  identity: { label: Text; icon: string; instructions?: object };
  autoApprove?: boolean;
  prefix?: string;
  startSequence?: number | string;
  [key: string]: unknown;
}

const cardInstructions = {
  general: {
    introduction: text(
      '<p>The card gives access to the library, the pools and resident prices.</p>',
      '<p>La carte donne accès à la bibliothèque, aux piscines et aux tarifs des résidents.</p>',
    ),
  },
  steps: {
    info: text(
      '<p>Check your address: the card is made for it.</p>',
      '<p>Vérifiez votre adresse : la carte est établie selon celle-ci.</p>',
    ),
    attachments: text(
      '<p>A tax bill, a lease or a driver’s licence.</p>',
      '<p>Un compte de taxes, un bail ou un permis de conduire.</p>',
    ),
    confirmation: text('<p>Allow two working days.</p>', '<p>Prévoyez deux jours ouvrables.</p>'),
  },
};

export const cardConfigurations: CardConfiguration[] = [
  {
    type: 'CITIZEN',
    identity: {
      label: text('Citizen card', 'Carte citoyenne'),
      icon: 'icon-my-card',
      instructions: cardInstructions,
    },
    barcode: 'qrcode',
    renewalDelay: 60,
    proofOfIdentityCount: 1,
  },
  {
    type: 'LIBRARY',
    identity: {
      label: text('Library card', 'Carte de bibliothèque'),
      icon: 'icon-biblio',
      instructions: cardInstructions,
    },
    barcode: 'barcode',
    renewalDelay: 30,
    linkable: true,
    linkSystExt: true,
    requiredCards: ['CITIZEN'],
    autoApprove: true,
    regex: '^2[0-9]{13}$',
    prefix: '2',
    suffix: '',
    startSequence: 1000000000000,
    tooltips: {
      subscribe: text(
        '<p>Made at once from your citizen card.</p>',
        '<p>Établie sur-le-champ à partir de votre carte citoyenne.</p>',
      ),
      link: text('<p>The 14 digits under the bar code.</p>', '<p>Les 14 chiffres sous le code à barres.</p>'),
    },
  },
  {
    type: 'SPORTS',
    identity: {
      label: text('Sports card', 'Carte de sports'),
      icon: 'icon-activities',
    },
    barcode: 'barcode',
    renewalDelay: 30,
    linkable: true,
    proofOfIdentityCount: 1,
    regex: '^SP[0-9]{6}$',
    prefix: 'SP',
    suffix: '',
    startSequence: '000100',
  },
];

/** The card that a town gave out before it came to the platform. */
export const legacyCardConfiguration: CardConfiguration = {
  type: 'LEGACY',
  identity: {
    label: text('Leisure card', 'Carte-loisirs'),
    icon: 'icon-activities',
    instructions: cardInstructions,
  },
  barcode: 'barcode',
  displayExpirationDate: false,
  proofOfIdentityCount: 1,
};

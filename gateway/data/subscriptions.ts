import { text, type Text } from '../values/text';
import { personId } from './people';
import type { Town } from './town';

/** What a town sells to its citizens by the year or the season. */
export interface Plan {
  code: string;
  category: string;
  subscriptionType: 'FAMILY' | 'INDIVIDUAL';
  name: Text;
  description: Text;
  icon: string;
  cost: number;
  /** False where the price holds the taxes already. */
  taxable: boolean;
  /** How long it lasts. */
  days: number;
  isRenewable?: boolean;
  ages?: { from?: number; to?: number };
  /** The citizen card that one must hold. */
  cardType?: string;
}

const pool = { icon: 'icon-pool', taxable: true, days: 365, category: 'RE-POOL' };

const poolPlans: Plan[] = [
  {
    ...pool,
    code: 'RE-PIS-FAM',
    subscriptionType: 'FAMILY',
    name: text('Pool', 'Piscine'),
    description: text(
      'Free swimming at both pools for the whole household.',
      'Bain libre aux deux piscines pour toute la maisonnée.',
    ),
    cost: 120,
  },
  {
    ...pool,
    code: 'RE-PIS-ADU',
    subscriptionType: 'INDIVIDUAL',
    name: text('Pool, adult', 'Piscine, adulte'),
    description: text('Free swimming at both pools.', 'Bain libre aux deux piscines.'),
    cost: 60,
    ages: { from: 16 },
  },
  {
    ...pool,
    code: 'RE-PIS-ENF',
    subscriptionType: 'INDIVIDUAL',
    name: text('Pool, child', 'Piscine, enfant'),
    description: text('Free swimming at both pools.', 'Bain libre aux deux piscines.'),
    cost: 35,
    ages: { to: 15 },
  },
  {
    ...pool,
    code: 'NR-PIS-ADU',
    category: 'NR-POOL',
    subscriptionType: 'INDIVIDUAL',
    name: text('Pool, visitor', 'Piscine, visiteur'),
    description: text('For people from other towns.', 'Pour les gens d’ailleurs.'),
    cost: 95,
    ages: { from: 16 },
  },
];

const tennis: Plan = {
  code: 'RE-TEN-ETE',
  category: 'RE-TENNIS',
  subscriptionType: 'INDIVIDUAL',
  name: text('Tennis', 'Tennis'),
  description: text('The outdoor courts, from May to October.', 'Les courts extérieurs, de mai à octobre.'),
  icon: 'icon-tennis',
  cost: 45,
  taxable: false,
  days: 180,
  isRenewable: true,
};

const library: Plan = {
  code: 'RE-BIB-NUM',
  category: 'RE-LIBRARY',
  subscriptionType: 'INDIVIDUAL',
  name: text('Digital library', 'Bibliothèque numérique'),
  description: text('Books, films and newspapers online.', 'Livres, films et journaux en ligne.'),
  icon: 'icon-biblio',
  cost: 0,
  taxable: true,
  days: 365,
};

const leisure: Plan = {
  code: 'RE-LOI-FAM',
  category: 'RE-LEISURE',
  subscriptionType: 'FAMILY',
  name: text('Leisure centre', 'Centre de loisirs'),
  description: text('Game room and gymnasium.', 'Salle de jeux et gymnase.'),
  icon: 'icon-activities',
  cost: 80,
  taxable: true,
  days: 365,
};

const beach: Plan = {
  code: 'NR-PLA-STA',
  category: 'NR_PARC',
  subscriptionType: 'INDIVIDUAL',
  name: text('Beach park', 'Parc de la plage'),
  description: text('Entry and parking for visitors.', 'Entrée et stationnement pour les visiteurs.'),
  icon: 'icon-outdoors-tree-valley',
  cost: 30,
  taxable: true,
  days: 120,
};

const rink: Plan = {
  code: 'RE-PAT-IND',
  category: 'RE-OTHER',
  subscriptionType: 'INDIVIDUAL',
  name: text('Skating rink', 'Patinoire'),
  description: text('', ''),
  icon: 'icon-grid',
  cost: 25.5,
  taxable: true,
  days: 150,
  isRenewable: true,
};

const gym: Plan = {
  code: 'RE-GYM-IND',
  category: 'RE-GYM',
  subscriptionType: 'INDIVIDUAL',
  name: text('Gym', 'Gymnase'),
  description: text('Weights and treadmills.', 'Poids et tapis roulants.'),
  icon: 'icon-activities',
  cost: 150,
  taxable: true,
  days: 365,
  cardType: 'SPORTS',
};

/** The plans of a town by category, in the order in which it offers them. */
const catalogues: Record<string, Record<string, Plan[]>> = {
  LORIMONT: {
    POOL: poolPlans,
    TENNIS: [tennis],
    LIBRARY: [library],
    LEISURE: [leisure],
    PARC: [beach],
    OTHER: [rink],
    GYM: [gym],
    DONATION: [],
  },
  TESSALOUP: { POOL: poolPlans, LIBRARY: [library] },
};

export const catalogueOf = (town: Town): Record<string, Plan[]> =>
  catalogues[town.tag] ?? { POOL: poolPlans, TENNIS: [tennis], OTHER: [] };

export interface Holding {
  holder: string;
  town: string;
  code: string;
  start: number;
  end: number;
  boughtAt: number;
}

const day = 24 * 3600 * 1000;

/** Camille's and Léo's: one in force, one that ends soon, one that is over, one that has not begun. */
export function seedHoldings(): Holding[] {
  const holding = (email: string, code: string, from: number, to: number): Holding => ({
    holder: personId(email),
    town: 'LORIMONT',
    code,
    start: Date.now() + from * day,
    end: Date.now() + to * day,
    boughtAt: 0,
  });
  const camille = 'camille.gagnon@example.com';
  return [
    holding(camille, leisure.code, -165, 200),
    holding(camille, tennis.code, -160, 20),
    holding(camille, rink.code, -170, -20),
    holding(camille, beach.code, 30, 150),
    holding('leo.gagnon@example.com', tennis.code, -185, -5),
  ];
}

/** Some organisations sell street parking in a way of their own; each goes by its exact name. */
export enum Edition {
  General = 'general',
  /** Spaces by number instead of plates. */
  Tessaloup = 'Tessaloup',
  /** The university: one zone, sold by the day. */
  Qora = 'Université de Tessaloup',
  /** Shows the rules of each zone. */
  Orlac = 'Orlac',
}

const editions: readonly string[] = Object.values(Edition);

export const editionOf = (organisationName: string | undefined): Edition =>
  organisationName && editions.includes(organisationName) ? (organisationName as Edition) : Edition.General;

/** Stands for the plate where the space alone tells who parks. */
export const plateOfTessaloup = 'TESSALOUP';

/** Plates are compared and sent in capitals, without blanks. */
export const cleanPlate = (plate: string): string => plate.replace(/\s/g, '').toUpperCase();

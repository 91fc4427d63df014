/**
 * Values for a person's sex and for the relation between family members.
 */
export enum Sex {
  Male = 'male',
  Female = 'female',
}

export enum FamilyLinkType {
  PARENT = 'PARENT',
  CHILD = 'CHILD',
  OTHER = 'OTHER',
  SPOUSE = 'SPOUSE',
}

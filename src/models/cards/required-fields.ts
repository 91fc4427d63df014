/** Profile fields a card may require, by their names in the profile record. */
export enum RequiredFieldsForCard {
  PICTURE = 'picture',
  BIRTHDATE = 'birthDate',
  FIRSTNAME = 'firstName',
  LASTNAME = 'lastName',
  EMAIL = 'email',
  SEX = 'sex',
  PHONE = 'phone',
}

/** What a card requires when the organisation sets nothing. */
export enum DefaultRequiredFieldsForCard {
  PICTURE = 'picture',
  BIRTHDATE = 'birthDate',
  FIRSTNAME = 'firstName',
  LASTNAME = 'lastName',
  SEX = 'sex',
}

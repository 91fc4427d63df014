/** Profile fields an organisation can hide. */
export enum ProfileField {
  FIRSTNAME = 'FIRSTNAME',
  LASTNAME = 'LASTNAME',
  EMAIL = 'EMAIL',
  PICTURE = 'PICTURE',
  BIRTHDATE = 'BIRTHDATE',
  PHONE = 'PHONE',
  SEX = 'SEX',
  SECPHONE = 'SECPHONE',
  CELLPHONE = 'CELLPHONE',
}

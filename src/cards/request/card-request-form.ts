/*
 * Builds the typed form that holds a card request while the dialogs show and check it. The caller
 * passes what is known of the person, and each missing text becomes an empty string, which leaves
 * its control invalid because every control is required. The optional control for proofs is not
 * made here; a caller that needs proofs adds it.
 */
import { FormControl, FormGroup, Validators } from '@angular/forms';
import type { CardType, PostalAddress } from '@models';

/** What a card request will carry. Only the address and the proofs are the citizen's to choose here. */
interface CardRequestControls {
  picture: FormControl<string>;
  firstName: FormControl<string>;
  lastName: FormControl<string>;
  sex: FormControl<string>;
  address: FormControl<PostalAddress | null>;
  birthDate: FormControl<string>;
  cardType: FormControl<CardType>;
  /** Where the proofs lie; only where the card asks for some. */
  attachments?: FormControl<string[]>;
}

export type CardRequestForm = FormGroup<CardRequestControls>;

interface CardRequestValues {
  picture?: string;
  firstName?: string;
  lastName?: string;
  sex?: string;
  address?: PostalAddress;
  birthDate?: string;
  cardType: CardType;
}

export const createCardRequestForm = (values: CardRequestValues): CardRequestForm => {
  // The minimum length alone would let an empty text pass, since Angular's minLength skips empty
  // values; required covers that case.
  const text = (value = '', ...validators: ReturnType<typeof Validators.minLength>[]) =>
    new FormControl(value, { nonNullable: true, validators: [Validators.required, ...validators] });
  const { picture, firstName, lastName, sex, address, birthDate, cardType } = values;
  return new FormGroup<CardRequestControls>({
    picture: text(picture),
    firstName: text(firstName, Validators.minLength(2)),
    lastName: text(lastName, Validators.minLength(2)),
    sex: text(sex),
    address: new FormControl(address ?? null, { validators: Validators.required }),
    birthDate: text(birthDate),
    cardType: new FormControl(cardType, { nonNullable: true, validators: Validators.required }),
  });
};

/*
 * Defines the form of a request, its rules and its translation into what the service posts. The
 * form's type is derived from createRequestForm(), so a control added there is known wherever
 * RequestForm is used.
 */
import { FormControl, FormGroup, Validators } from '@angular/forms';
import type { ClassicRequestCategory, ClassicRequestSubject, CreateClassicRequestPayload } from '@models';

export type RequestAddress = NonNullable<CreateClassicRequestPayload['address']>;

export const maxDescriptionLength = 1000;

export const createRequestForm = () =>
  new FormGroup({
    category: new FormControl<ClassicRequestCategory | null>(null, Validators.required),
    subject: new FormControl<ClassicRequestSubject | null>(null, Validators.required),
    description: new FormControl('', {
      nonNullable: true,
      validators: [Validators.required, Validators.maxLength(maxDescriptionLength)],
    }),
    address: new FormControl<RequestAddress | null>(null, Validators.required),
    attachments: new FormControl<string[]>([], { nonNullable: true }),
  });

export type RequestForm = ReturnType<typeof createRequestForm>;

/**
 * Does not check validity; callers do that first. A null address becomes undefined to fit the
 * payload, and the attachments are those of this moment.
 */
export const toPayload = (form: RequestForm): CreateClassicRequestPayload => {
  const { category, subject, description, address, attachments } = form.getRawValue();
  return {
    category: category?.id ?? '',
    subject: subject?.id ?? '',
    description,
    address: address ?? undefined,
    linkedPieces: attachments,
  };
};

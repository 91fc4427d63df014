import type { Organisation, OrganisationRecord } from '@models';

/** An organisation of the store's list in the form that makes it the current one. */
export const toOrganisationRecord = (organisation: Organisation): OrganisationRecord => ({
  ...organisation,
  _id: organisation.id ?? '',
  tag: organisation.tag ?? '',
  name: organisation.name ?? '',
});

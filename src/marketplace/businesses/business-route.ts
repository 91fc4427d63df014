import type { Business } from '@models';

/** To the page of a shop. */
export const businessRoute = ({ vendorId, _id }: Business): string[] => ['/business', `${vendorId}-${_id}`];

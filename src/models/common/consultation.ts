/**
 * Names the consultation providers and the two ways of opening one, redirect or iframe.
 */
export enum ConsultationProvider {
  COCORIKO = 'COCORIKO',
  NUVIK = 'NUVIK',
  ZEN_CITY = 'ZEN_CITY',
}

export enum ConsultationConnectorAccessType {
  REDIRECT = 'redirect',
  IFRAME = 'iframe',
}

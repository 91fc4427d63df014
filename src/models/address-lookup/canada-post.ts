export enum CanadaPostAction {
  FIND = 'Find',
  RETRIEVE = 'Retrieve',
}

/** The operations as paths; each has its own service version. */
export enum CanadaPostActionVersion {
  FIND = 'Find/v2.10',
  RETRIEVE = 'Retrieve/v2.11',
}

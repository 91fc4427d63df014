/**
 * String values for a service's kind, override mode and default status.
 */
export enum ServiceStateType {
  COLLECT = 'COLLECT',
  SERVICE = 'SERVICE',
}

export enum ServiceOverrideType {
  MANUAL = 'MANUAL',
  AUTOMATIC = 'AUTOMATIC',
}

export enum DefaultStatus {
  OPEN = 'OPEN',
  CLOSE = 'CLOSE',
}

import type { EnvironmentProviders } from '@angular/core';

/** Citizens' browsers have no use for the inspector. */
export const storeInspector: EnvironmentProviders[] = [];

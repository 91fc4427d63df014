import type { CoreConfig, OrganisationConfiguration, UserProfile } from '@models';

/** What the dialogs that add somebody to the family need to know. */
export interface AddMemberData {
  profile: UserProfile;
  orgConfig: OrganisationConfiguration;
  coreConfig: CoreConfig;
}

export interface AddMemberSelectionData extends AddMemberData {
  /** Called when the chosen form has been closed. */
  refreshFamilyLinks?: () => void;
}

export const memberDialogSize = { panelClass: 'nuvik-dialog', maxWidth: '580px', width: '100%' };

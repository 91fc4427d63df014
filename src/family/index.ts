export { AddressCardComponent } from './address-card/address-card.component';
export { AvatarComponent } from './avatar/avatar.component';
export { FamilyMemberButtonComponent } from './member-button/family-member-button.component';
export { ProofOfIdentityComponent } from './proof-of-identity/proof-of-identity.component';
export { TrustedEntityBannerComponent } from './trusted-entity-banner/trusted-entity-banner.component';
export type { AddMemberSelectionData } from './add-member/add-member-data';
export { openAddFamilyMember } from './add-member/open-add-member';

export { ProofOfIdentityComponent } from './proof-of-identity/proof-of-identity.component';
export { TrustedEntityBannerComponent } from './trusted-entity-banner/trusted-entity-banner.component';

/* Apart from the rest of the frame: the first page that a visitor loads needs no more than this. */
export { PrivacyPoliciesComponent } from './privacy-policies/privacy-policies.component';

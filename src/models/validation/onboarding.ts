/**
 * The two onboarding states, draft and deployed, as upper-case strings.
 */
export enum OnboardingStatus {
  DRAFT = 'DRAFT',
  DEPLOYED = 'DEPLOYED',
}

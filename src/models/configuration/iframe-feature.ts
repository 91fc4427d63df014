/**
 * Declares no members, so the type checker accepts nearly any value as one.
 */
export class IframeFeatureDto {}

import type { AppUpdateThresholds } from '@models';

const versionPattern =
  /^[v=^~<>]*((?:\d+|[x*])(?:\.(?:\d+|[x*])){0,3})(?:-([\da-z-]+(?:\.[\da-z-]+)*))?(?:\+[\da-z.-]+)?$/i;

const isNumber = (part: string) => /^\d+$/.test(part);

/** Numbers come before words; the numbers are compared as numbers. */
const compareParts = (a: string, b: string): number => {
  if (isNumber(a) && isNumber(b)) return Number(a) - Number(b);
  if (isNumber(a) !== isNumber(b)) return isNumber(a) ? -1 : 1;
  return a === b ? 0 : a < b ? -1 : 1;
};

/** Negative when `a` is older than `b`, positive when it is newer; NaN when either is no version. */
export const compareVersions = (a: string, b: string): number => {
  const [first, second] = [versionPattern.exec(a), versionPattern.exec(b)];
  if (!first || !second) return NaN;

  const [firstParts, secondParts] = [first[1].split('.'), second[1].split('.')];
  for (let index = 0; index < 4; index++) {
    const [own, other] = [firstParts[index] ?? '0', secondParts[index] ?? '0'];
    const matchesAny = !isNumber(own) || !isNumber(other);
    if (!matchesAny && Number(own) !== Number(other)) return Number(own) - Number(other);
  }

  const [own, other] = [first, second].map((match) => match[2]?.split('.'));
  // A version ranks above its previews.
  if (!own || !other) return Number(!own) - Number(!other);
  const different = own.findIndex((part, index) => part !== other[index]);
  if (different < 0) return own.length - other.length;
  return different in other ? compareParts(own[different], other[different]) : 1;
};

/** Whether this version must or should be updated; thresholds that are no versions ask for nothing. */
export const judgeVersion = (
  version: string,
  { forceUpdateOlderThan = '', recommendUpdateOlderThan = '' }: AppUpdateThresholds,
): 'force' | 'recommend' | 'none' => {
  const difference = compareVersions(version, forceUpdateOlderThan);
  if (difference < 0) return 'force';
  return difference >= 0 && compareVersions(version, recommendUpdateOlderThan) < 0 ? 'recommend' : 'none';
};

import { hasExpired, receiveSignIn } from './sign-in-record';

const minutes = 60;
const gatewayTime = 1_800_000_000;
const answer = {
  iat: gatewayTime,
  exp: gatewayTime + 15 * minutes,
  sub: 'camille',
  org: 'LORIMONT',
  accessToken: 'access',
  refreshToken: 'refresh',
};

describe('a sign-in record', () => {
  afterEach(() => vi.useRealTimers());

  it.each([
    { device: 'right', lead: 0 },
    { device: '20 minutes ahead', lead: 20 * minutes },
    { device: 'a day ahead', lead: 24 * 60 * minutes },
    { device: 'an hour behind', lead: -60 * minutes },
  ])('lives for its own 15 minutes on a device whose clock is $device', ({ lead }) => {
    vi.useFakeTimers({ now: (gatewayTime + lead) * 1000 });
    const { authInfo, clockLead } = receiveSignIn(answer);
    const isExpiredAfter = (passed: number) => {
      vi.setSystemTime((gatewayTime + lead + passed * minutes) * 1000);
      return hasExpired(authInfo, clockLead);
    };
    expect([0, 14, 16].map(isExpiredAfter)).toEqual([false, false, true]);
  });

  it('from before the clocks were compared is judged by its date', () => {
    vi.useFakeTimers({ now: gatewayTime * 1000 });
    expect(hasExpired(answer)).toBe(false);
    expect(hasExpired({ ...answer, exp: gatewayTime - 1 })).toBe(true);
  });
});

/**
 * The journeys happen at noon of a Wednesday where the towns lie, whenever and wherever they run. The test library's
 * configuration loads this, and so does the local platform; pages get `shiftClock`.
 */
export const timezoneId = 'America/Toronto';
process.env['TZ'] = timezoneId;
process.env['NUVIK_E2E_LEAD'] ??= String(Date.parse('2027-06-02T12:00-04:00') - Date.now());

export const lead = Number(process.env['NUVIK_E2E_LEAD']);

/** By so many milliseconds. */
export const shiftClock = (ahead: number) => {
  const now = Date.now;
  Date.now = () => now() + ahead;
  globalThis.Date = new Proxy(Date, {
    apply: (target) => new target(target.now()).toString(),
    construct: (target, args, newTarget) =>
      Reflect.construct(target, args.length ? args : [target.now()], newTarget),
  });
};

shiftClock(lead);

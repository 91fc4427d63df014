/*
 * Turns the vendor's answers into records whose numeric members are real numbers, by copying each
 * row and converting the members that a reader names. Nested answers are taken apart level by
 * level, and a member that no reader names passes through as received.
 */
import type { ParkingUser, ParkingZone, PromoInfo, Vehicle, ZoneInfo } from './vendor-records';

/** The vendor writes numbers as texts now and then: the named members are numbers afterwards. Absent ones stay so. */
export const withNumbers = <Row extends object>(row: Row, ...names: (keyof Row)[]): Row => ({
  ...row,
  ...Object.fromEntries(names.filter((name) => row[name] != null).map((name) => [name, Number(row[name])])),
});

export const readZone = (zone: ParkingZone): ParkingZone =>
  withNumbers(zone, 'id', 'fPrix', 'fGratuitPourCitoyen', 'fGratuitUneHeure');

/**
 * An answer may lack any of the three parts; the guards then leave it undefined instead of
 * failing.
 */
export const readZoneInfo = (info: ZoneInfo): ZoneInfo => ({
  ...info,
  current: info.current && withNumbers(info.current, 'id', 'price', 'futureBuy'),
  schedule: info.schedule?.map((period) => withNumbers(period, 'id', 'price', 'maxTime')),
  nextPaytime: info.nextPaytime && withNumbers(info.nextPaytime, 'price'),
});

/**
 * Both lists must be present, as they are mapped without a guard.
 */
export const readUser = (user: ParkingUser): ParkingUser => ({
  ...withNumbers(user, 'prepaid'),
  activeParking: user.activeParking.map((parking) => withNumbers(parking, 'id', 'fDateValidFrom')),
  history: user.history.map((entry) => withNumbers(entry, 'price', 'prepaid')),
});

export const readPromo = (promotion: PromoInfo): PromoInfo => withNumbers(promotion, 'promoPercentage');

export const readVehicle = (vehicle: Vehicle): Vehicle =>
  withNumbers(vehicle, 'id', 'year', 'favorite', 'order');

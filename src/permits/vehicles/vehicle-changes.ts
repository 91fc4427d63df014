import type { Vehicle } from '@features/parking';

/**
 * What the citizen changed in his list of vehicles. The vendor takes whole lists only, and another device may have
 * changed it since it was shown: the change is made to the list as it stands when it is sent.
 */
export type VehicleChange = (vehicles: readonly Vehicle[]) => Vehicle[];

/** A vehicle that becomes the favourite takes the star from the others; without an id, it is a new one. */
export const changeVehicle =
  (id: number | undefined, changes: Partial<Vehicle>): VehicleChange =>
  (vehicles) =>
    vehicles.map((vehicle) => {
      if (vehicle.id === id) return { ...vehicle, ...changes };
      return changes.favorite ? { ...vehicle, favorite: 0 } : vehicle;
    });

/** Vehicles that the new order does not know come last. */
export const arrangeLike = (arranged: readonly Vehicle[]): VehicleChange => {
  const places = new Map(arranged.map(({ id }, place) => [id, place]));
  const placeOf = ({ id }: Vehicle) => places.get(id) ?? arranged.length;
  return (vehicles) =>
    [...vehicles]
      .sort((one, other) => placeOf(one) - placeOf(other))
      .map((vehicle, order) => ({ ...vehicle, order }));
};

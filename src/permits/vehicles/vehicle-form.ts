/*
 * Builds the form for a vehicle and turns its value back into vehicle fields. Callers check
 * validity in between, as the conversion checks nothing.
 */
import { FormControl, FormGroup, Validators } from '@angular/forms';
import type { Vehicle } from '@features/parking';

export const firstYear = 1900;
/** Next year's models are on the road already. */
export const latestYear = (): number => new Date().getFullYear() + 1;

/** What the citizen types about a vehicle; all four texts stay as typed. */
export const vehicleForm = (minLength: number, vehicle?: Partial<Vehicle>) => {
  // An undefined text becomes empty, which `required` refuses.
  const text = (value = '') =>
    new FormControl(value, {
      nonNullable: true,
      validators: [Validators.required, Validators.minLength(minLength)],
    });
  return new FormGroup({
    make: text(vehicle?.make),
    model: text(vehicle?.model),
    year: new FormControl<number | string | null>(vehicle?.year ?? null, [
      Validators.required,
      Validators.min(firstYear),
      Validators.max(latestYear()),
    ]),
    plate: text(vehicle?.plate),
  });
};

export type VehicleForm = ReturnType<typeof vehicleForm>;

/**
 * The year may be held as text or null: '2020' becomes 2020, but null would become 0, so call it
 * on a valid form.
 */
export const typedVehicle = (form: VehicleForm): Pick<Vehicle, 'make' | 'model' | 'year' | 'plate'> => {
  const { year, ...texts } = form.getRawValue();
  return { ...texts, year: Number(year) };
};

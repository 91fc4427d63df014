/** What permits and vehicles share with street parking. */
export { townTime } from './town-time';
export type { ParkingPayment } from './vendor/payment-request';
export { readVehicle, withNumbers } from './vendor/vendor-numbers';
export type { Vehicle } from './vendor/vendor-records';
export { VeskPaymentService } from './vendor/vesk-payment.service';
export { formType, vendorToken, vendorUrl, whateverItSays, withoutCards } from './vendor/vendor-http';

import { Observable } from 'rxjs';

/**
 * Asks the browser for its position once; emits undefined when it has none to give. The answer may take as long as
 * the citizen does: nothing should wait for it.
 */
export const readBrowserPosition = ({ navigator }: Window): Observable<GeolocationPosition | undefined> =>
  new Observable((observer) => {
    const answer = (position?: GeolocationPosition) => {
      observer.next(position);
      observer.complete();
    };
    // Absent where the browser allows no position at all, whatever the typing says.
    if (!('geolocation' in navigator)) return answer();
    navigator.geolocation.getCurrentPosition(answer, () => answer());
  });

import { inject, Injectable } from '@angular/core';
import { ConsultationConnectorAccessType, type OrganisationConfiguration } from '@models';
import { ExternalHandOffService } from '@shared/hand-off/external-hand-off.service';
import { HandOffGuard } from './hand-off.guard';

/** Some organisations embed their consultation platform; others send the citizen there. */
@Injectable({ providedIn: 'root' })
export class ConsultationRedirectGuard extends HandOffGuard {
  private readonly handOff = inject(ExternalHandOffService);

  protected override opensPage({ consultation }: OrganisationConfiguration): boolean {
    if (consultation?.accessType !== ConsultationConnectorAccessType.REDIRECT) return true;
    this.handOff.authenticate(consultation.provider ?? '');
    return false;
  }
}

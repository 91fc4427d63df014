import { inject, Injectable } from '@angular/core';
import { ConnectorTag, type OrganisationConfiguration, type UserProfile } from '@models';
import { ExternalHandOffService } from '@shared/hand-off/external-hand-off.service';
import { HandOffGuard } from './hand-off.guard';

@Injectable({ providedIn: 'root' })
export class AccessE11RedirectGuard extends HandOffGuard {
  private readonly handOff = inject(ExternalHandOffService);

  protected override opensPage(_configuration: OrganisationConfiguration, profile: UserProfile): boolean {
    this.handOff.authenticate(ConnectorTag.ACCESS_E11, profile);
    return false;
  }
}

import { inject, NgModule, provideAppInitializer } from '@angular/core';
import { map } from 'rxjs';
import { PluginConfigService } from './plugin-config.service';

@NgModule({
  providers: [
    provideAppInitializer(() => {
      const service = inject(PluginConfigService);
      return service.loadConfig().pipe(map((config) => void (service.config = config)));
    }),
  ],
})
export class PluginHostModule {}

import { HttpClient } from '@angular/common/http';
import { inject, NgModule, provideAppInitializer } from '@angular/core';
import { environment } from '@environments';
import { tap } from 'rxjs';
import { ContextService } from './context.service';
import { PluginConfigService } from './plugin-config.service';
import { PluginLoaderService } from './plugin-loader.service';
import { PluginLoaderServiceImpl } from './plugin-loader.service.impl';

/** Plug-ins share no code with the program, so they ask for these by the text of the name. */
@NgModule({
  providers: [
    { provide: PluginLoaderService, useClass: PluginLoaderServiceImpl },
    provideAppInitializer(() => {
      const service = inject(PluginConfigService);
      return service.loadConfig().pipe(tap((config) => (service.config = config)));
    }),
    { provide: 'HTTP_CLIENT', useExisting: HttpClient },
    { provide: 'ENVIRONMENT', useValue: environment },
    { provide: 'NUVIK_CONTEXT_SERVICE', useExisting: ContextService },
  ],
})
export class PluginHostModule {}

import { DOCUMENT, inject, Injectable } from '@angular/core';
import { parseAddress } from '@core/services/web-address';
import { privateSettings } from '@environments';
import { PluginConfigService, type PluginEntry } from './plugin-config.service';
import { PluginLoaderService } from './plugin-loader.service';

@Injectable()
export class PluginLoaderServiceImpl extends PluginLoaderService {
  private readonly configuration = inject(PluginConfigService);
  private readonly document = inject(DOCUMENT);
  private readonly modules = this.provideExternals();

  load(id: string): Promise<unknown> {
    return this.loadEntry(this.getEntry(id));
  }

  private async loadEntry({ path, deps = [] }: PluginEntry): Promise<unknown> {
    const dependencies = deps.map((id) => ({ id, address: this.getTrustedAddress(this.getEntry(id).path) }));
    const address = this.getTrustedAddress(path);
    const modules = await this.modules;
    await Promise.all(
      dependencies.map(async (dependency) =>
        modules.register(dependency.id, await modules.import(dependency.address)),
      ),
    );
    return (await modules.import(address))['default'];
  }

  private getEntry(id: string): PluginEntry {
    const { config } = this.configuration;
    if (!Object.hasOwn(config, id)) throw new Error(`Can't find appropriate plugin: ${id}`);
    return config[id];
  }

  /** A plug-in's script runs with all the rights of the program, so it comes from known hosts only. */
  private getTrustedAddress(path: string): string {
    const { baseURI, location } = this.document;
    const address = parseAddress(path, baseURI);
    const isTrusted =
      address &&
      ((address.protocol === location.protocol && address.host === location.host) ||
        privateSettings.trustedPluginHosts.includes(address.origin));
    if (!isTrusted) throw new Error(`Refused to load a plug-in from ${path}`);
    return address.href;
  }

  /** Loads, with the first use of this service, the libraries and all else that only plug-ins need. */
  private async provideExternals() {
    const [{ NamedModules }, { pluginExternals }] = await Promise.all([
      import('./named-modules'),
      import('./plugin-externals'),
    ]);
    const modules = new NamedModules(this.document);
    for (const [name, library] of Object.entries(pluginExternals)) modules.register(name, library);
    return modules;
  }
}

import { DOCUMENT, inject, Injectable } from '@angular/core';
import { privateSettings } from '@environments';
import { NamedModules } from './named-modules';
import { PluginConfigService, type PluginEntry } from './plugin-config.service';
import { PluginLoaderService } from './plugin-loader.service';

@Injectable()
export class PluginLoaderServiceImpl extends PluginLoaderService {
  private readonly configuration = inject(PluginConfigService);
  private readonly document = inject(DOCUMENT);
  private readonly modules = inject(NamedModules);
  private readonly externals = this.provideExternals();

  load(id: string): Promise<unknown> {
    return this.loadEntry(this.getEntry(id));
  }

  private async loadEntry({ path, deps = [] }: PluginEntry): Promise<unknown> {
    const dependencies = deps.map((id) => ({ id, address: this.getTrustedAddress(this.getEntry(id).path) }));
    const address = this.getTrustedAddress(path);
    await this.externals;
    await Promise.all(
      dependencies.map(async (dependency) =>
        this.modules.register(dependency.id, await this.modules.import(dependency.address)),
      ),
    );
    return (await this.modules.import(address))['default'];
  }

  private getEntry(id: string): PluginEntry {
    const { config } = this.configuration;
    if (!Object.hasOwn(config, id)) throw new Error(`Can't find appropriate plugin: ${id}`);
    return config[id];
  }

  /** A plug-in's script runs with all the rights of the program, so it comes from known hosts only. */
  private getTrustedAddress(path: string): string {
    const { baseURI, location } = this.document;
    const address = URL.parse(path, baseURI);
    const isTrusted =
      address &&
      ((address.protocol === location.protocol && address.host === location.host) ||
        privateSettings.trustedPluginHosts.includes(address.origin));
    if (!isTrusted) throw new Error(`Refused to load a plug-in from ${path}`);
    return address.href;
  }

  private async provideExternals(): Promise<void> {
    const { pluginExternals } = await import('./plugin-externals');
    for (const [name, library] of Object.entries(pluginExternals)) this.modules.register(name, library);
  }
}

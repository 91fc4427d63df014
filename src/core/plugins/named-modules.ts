type Factory = (...dependencies: unknown[]) => unknown;

interface Definition {
  dependencies: string[];
  factory: Factory;
}

/** What a script exports; plug-ins and their dependencies export their entry as `default`. */
type ModuleExports = Record<string, unknown>;

/** Runs scripts in the asynchronous module format (AMD), which ask for what they need by name. */
export class NamedModules {
  private readonly modules = new Map<string, unknown>();
  private readonly imports = new Map<string, Promise<ModuleExports>>();
  private readonly definitions = new Map<unknown, Definition | undefined>();

  constructor(private readonly document: Document) {
    const define = Object.assign((...definition: unknown[]) => this.define(definition), { amd: {} });
    // Other scripts of the page must not see it: many a library would register there instead of working.
    Object.defineProperty(document.defaultView, 'define', {
      configurable: true,
      get: () => (this.definitions.has(this.document.currentScript) ? define : undefined),
    });
  }

  register(name: string, value: unknown): void {
    this.modules.set(name, value);
  }

  /** Runs a script once, however often it is asked for; one that failed may be tried again. */
  import(address: string): Promise<ModuleExports> {
    const known = this.imports.get(address);
    if (known) return known;
    const result = this.run(address);
    this.imports.set(address, result);
    result.catch(() => this.imports.delete(address));
    return result;
  }

  private async run(address: string): Promise<ModuleExports> {
    const script = this.document.createElement('script');
    script.async = true;
    script.src = address;
    this.definitions.set(script, undefined);
    try {
      await new Promise((resolve, reject) => {
        script.addEventListener('load', resolve);
        script.addEventListener('error', () => reject(new Error(`Can't load the script ${address}`)));
        this.document.head.append(script);
      });
      const definition = this.definitions.get(script);
      if (!definition) throw new Error(`${address} defines no module`);
      return this.create(definition);
    } finally {
      this.definitions.delete(script);
      script.remove();
    }
  }

  /** Takes `define([name], [dependencies], factory)`. */
  private define(definition: unknown[]): void {
    const factory = definition.at(-1);
    const dependencies = definition.find(Array.isArray) ?? [];
    if (typeof factory !== 'function') throw new Error('A module needs a factory');
    this.definitions.set(this.document.currentScript, { dependencies, factory: factory as Factory });
  }

  private create({ dependencies, factory }: Definition): ModuleExports {
    const exports: ModuleExports = {};
    const values = dependencies.map((name) => {
      if (name === 'exports') return exports;
      if (!this.modules.has(name)) throw new Error(`No module is named ${name}`);
      return this.modules.get(name);
    });
    return (factory(...values) as ModuleExports | undefined) ?? exports;
  }
}

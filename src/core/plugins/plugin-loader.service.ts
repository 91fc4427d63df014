/** Brings in plug-ins, which are built and deployed apart from the program. */
export abstract class PluginLoaderService {
  /** Resolves with the plug-in's entry. Throws at once when the configuration lacks the plug-in. */
  abstract load(id: string): Promise<unknown>;
}

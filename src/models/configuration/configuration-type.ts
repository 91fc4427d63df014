/** The gateway's configuration documents, by the last segment of their path. */
export enum ConfigurationType {
  CLIENTACCESS = 'client-access',
  CONFIGUREDCONNECTORS = 'configured-connectors',
  CONNECTORQUEUE = 'connector-queue',
  CONNECTORS = 'connectors',
  CORE = 'core',
  CREDENTIALS = 'credentials',
  EMAIL = 'email',
  FEATURES = 'features',
  FEEDS = 'feeds',
  /**
   * Written without a hyphen, unlike 'client-access'; as the value is a path segment, it cannot be
   * respelled here alone.
   */
  IFRAMEMODULES = 'iframemodules',
  MENUS = 'menus',
  MICROSERVICES = 'microservices',
  MODULES = 'modules',
  NOTICE = 'notice',
  PLATFORM = 'platform',
  SYNCHRONIZER = 'synchronizer',
}

export enum ConfigurationVisibility {
  PRIVATE = 'PRIVATE',
  PUBLIC = 'PUBLIC',
}

/**
 * Settles one visibility per document. The `satisfies` clause makes the compiler reject the table
 * when a ConfigurationType member has no entry, so adding a document forces a choice here, while
 * `as const` keeps the exact visibility in each entry's type. At run time the keys are the enum's
 * values, not its member names: the entry for MENUS is found under 'menus' and gives PRIVATE. The
 * test in models.spec.ts lists the private documents and counts all of them, so it has to change
 * together with this table.
 */
export const ConfigurationTypeVisibility = {
  [ConfigurationType.CLIENTACCESS]: ConfigurationVisibility.PRIVATE,
  [ConfigurationType.CONFIGUREDCONNECTORS]: ConfigurationVisibility.PRIVATE,
  [ConfigurationType.CONNECTORQUEUE]: ConfigurationVisibility.PRIVATE,
  [ConfigurationType.CONNECTORS]: ConfigurationVisibility.PUBLIC,
  [ConfigurationType.CORE]: ConfigurationVisibility.PUBLIC,
  [ConfigurationType.CREDENTIALS]: ConfigurationVisibility.PRIVATE,
  [ConfigurationType.EMAIL]: ConfigurationVisibility.PRIVATE,
  [ConfigurationType.FEATURES]: ConfigurationVisibility.PUBLIC,
  [ConfigurationType.FEEDS]: ConfigurationVisibility.PUBLIC,
  [ConfigurationType.IFRAMEMODULES]: ConfigurationVisibility.PUBLIC,
  [ConfigurationType.MENUS]: ConfigurationVisibility.PRIVATE,
  [ConfigurationType.MICROSERVICES]: ConfigurationVisibility.PRIVATE,
  [ConfigurationType.MODULES]: ConfigurationVisibility.PUBLIC,
  [ConfigurationType.NOTICE]: ConfigurationVisibility.PRIVATE,
  [ConfigurationType.PLATFORM]: ConfigurationVisibility.PUBLIC,
  [ConfigurationType.SYNCHRONIZER]: ConfigurationVisibility.PUBLIC,
} as const satisfies Record<ConfigurationType, ConfigurationVisibility>;

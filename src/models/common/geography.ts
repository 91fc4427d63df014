/**
 * Holds the values for area kinds, map geometry and time zones; the last two keep the GeoJSON and
 * IANA spellings.
 */
export enum AreaType {
  DISTRICT = 'DISTRICT',
  ZONE = 'ZONE',
}

export enum GeometryType {
  MULTIPOLYGON = 'MultiPolygon',
}

export enum TimeZone {
  AMERICA_VANCOUVER = 'America/Vancouver',
  AMERICA_EDMONTON = 'America/Edmonton',
  AMERICA_WINNIPEG = 'America/Winnipeg',
  AMERICA_TORONTO = 'America/Toronto',
  AMERICA_HALIFAX = 'America/Halifax',
  AMERICA_ST_JOHNS = 'America/St_Johns',
  /**
   * Keeps one offset all year, so Winnipeg, which changes its clocks, cannot stand in for it.
   */
  AMERICA_REGINA = 'America/Regina',
  AMERICA_WHITEHORSE = 'America/Whitehorse',
}

/** What is compiled into a build. Everything else about an edition comes from its configuration files. */
export interface Environment {
  production: boolean;
  /** 'prod' takes the edition's live values; any other name lays test values over them, 'sandbox' also its own. */
  ENV: string;
  BASE_API_URL: string;
  BASE_WWW_URL: string;
  /** The edition key. */
  SALESCHANNEL: string;
  /** Numbers joined by dots, the major version first. */
  VERSION: string;
  /** A text, "true" or "false". The switch that counts is `simulator` of the configuration. */
  SIMULATOR: string;
}

/** What every build of this release has in common, whatever back end it talks to. */
export const release = {
  production: true,
  SALESCHANNEL: 'lk',
  VERSION: '2024.12.3.4',
  SIMULATOR: 'false',
};

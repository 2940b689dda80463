import type { Environment } from '@app/core/config/environment';
import { release } from './release';

export const environment: Environment = {
  ...release,
  ENV: 'prod',
  BASE_API_URL: 'https://api.lakmora.example/rest',
  BASE_WWW_URL: 'https://api.lakmora.example/www',
};

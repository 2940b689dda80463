import { fileURLToPath } from 'node:url';
import { demoLogin, NEWCOMER } from './members.ts';
import { startSandbox } from './server.ts';
import { loginLink } from './sessions.ts';

const { address } = await startSandbox({
  port: Number(process.env['PORT'] || 8100),
  appDirectory: fileURLToPath(new URL('../dist/app', import.meta.url)),
});

console.log(`
  The house is open: ${address}

  Sign in as ${demoLogin.email} with the password ${demoLogin.password}
  The login link of ${NEWCOMER}: ${address}${loginLink(NEWCOMER)}
`);

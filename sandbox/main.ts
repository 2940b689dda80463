/*
 * Starts the sandbox with settings from the environment and prints how to sign in.
 */
import { demoLogin, NEWCOMER } from './account/members.ts';
import { loginLink } from './account/sessions.ts';
import { printMails } from './server/mail.ts';
import { BUILT_APP, startSandbox } from './server/server.ts';

const port = Number(process.env['PORT'] || 8100);
/**
 * Links in mails are built from the port, since the address is known only once the server has
 * started.
 */
const { address } = await startSandbox({
  port,
  host: process.env['HOST'],
  appDirectory: BUILT_APP,
  edition: process.env['EDITION'] || undefined,
  habits: process.env['HABITS'],
  sendMail: printMails(`http://localhost:${port}`),
});

console.log(`
  The house is open: ${address}

  Sign in as ${demoLogin.email} with the password ${demoLogin.password}
  The login link of ${NEWCOMER}: ${address}${loginLink(NEWCOMER)}
`);

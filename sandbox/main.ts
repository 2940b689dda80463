import { demoLogin, NEWCOMER } from './account/members.ts';
import { loginLink } from './account/sessions.ts';
import { BUILT_APP, startSandbox } from './server/server.ts';

const { address } = await startSandbox({
  port: Number(process.env['PORT'] || 8100),
  host: process.env['HOST'],
  appDirectory: BUILT_APP,
  edition: process.env['EDITION'] || undefined,
  sendMail({ to, text, link }) {
    console.log(`  To ${to}: ${text}${link ? ` ${address}${link}` : ''}`);
  },
});

console.log(`
  The house is open: ${address}

  Sign in as ${demoLogin.email} with the password ${demoLogin.password}
  The login link of ${NEWCOMER}: ${address}${loginLink(NEWCOMER)}
`);

/** The app with live reload on PORT, and the sandbox behind it on the next port. */
import { spawn } from 'node:child_process';
import { mkdirSync, writeFileSync } from 'node:fs';
import { demoLogin } from '../sandbox/account/members.ts';
import { printMails } from '../sandbox/server/mail.ts';
import { startSandbox } from '../sandbox/server/server.ts';

const port = Number(process.env['PORT'] || 8100);
const backEnd = port + 1;
await startSandbox({
  port: backEnd,
  habits: process.env['HABITS'],
  sendMail: printMails(`http://localhost:${port}`),
});
console.log(`Sign in as ${demoLogin.email} with the password ${demoLogin.password}`);

const proxy = Object.fromEntries(
  ['/api', '/www', '/images', '/desk', '^/l(/|$)'].map((path) => [
    path,
    { target: `http://localhost:${backEnd}`, secure: false },
  ]),
);
mkdirSync('.angular', { recursive: true });
writeFileSync('.angular/proxy.json', JSON.stringify(proxy));
// Windows starts `ng` itself only through a shell, and `kill` would end no more than the shell.
const ng = 'node_modules/@angular/cli/bin/ng.js';
const options = [`--port=${port}`, '--proxy-config=.angular/proxy.json'];
const serve = spawn(process.execPath, [ng, 'serve', ...options], { stdio: 'inherit' });
serve.on('exit', (code) => process.exit(code ?? 0));
// Otherwise `ng serve` would go on answering without a back end.
for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, () => serve.kill());

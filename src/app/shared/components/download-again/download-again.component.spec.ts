/*
 * Checks that a part whose first download fails is drawn after the user tries again.
 */
import { Component, input } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { describe, expect, it, vi } from 'vitest';
import { provideTestApp } from '@testing/app';
import { DownloadAgainComponent } from './download-again.component';

@Component({ template: '{{ name() }}' })
class PartComponent {
  readonly name = input.required<string>();
}

describe('DownloadAgainComponent', () => {
  it('draws the part as soon as a download succeeds', async () => {
    TestBed.configureTestingModule({ providers: [provideTestApp()] });
    // The first call, made on init, rejects; the one after the tap resolves with the part.
    const load = vi.fn().mockRejectedValueOnce(new TypeError('offline')).mockResolvedValue(PartComponent);
    const fixture = TestBed.createComponent(DownloadAgainComponent);
    fixture.componentRef.setInput('load', load);
    fixture.componentRef.setInput('inputs', { name: 'Tosca' });
    const element = fixture.nativeElement as HTMLElement;
    await fixture.whenStable();
    expect(element.textContent).toContain('loading.failed');

    element.querySelector('ion-button')!.click();
    // The tap starts a download that settles later, hence the polling. The exact match also proves
    // that the failure text is gone.
    await expect.poll(() => element.textContent.trim()).toBe('Tosca');
  });
});

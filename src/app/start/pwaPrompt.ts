import { initialPage } from '../pages/fragments';
import { hideMe, showMe } from '../pages/motion';

/**
 * Makes the box that leads players with an iPhone to the guide for installing the client. It is hidden until it is
 * toggled.
 */
export async function iniPwaPrompt(): Promise<HTMLElement | undefined> {
  const prompt = await initialPage('ios_pwa_prompt', 'dist/html/app_pwa-prompt-ios.html');
  if (prompt && !prompt.isConnected) {
    document.body.append(prompt);
    prompt.onclick = () => hideMe(prompt);
  }
  return prompt;
}

export async function togglePwaPrompt(): Promise<void> {
  const prompt = await iniPwaPrompt();
  if (prompt) (prompt.hidden ? showMe : hideMe)(prompt);
}

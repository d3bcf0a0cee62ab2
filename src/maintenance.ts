/*
 * Puts the maintenance notice into the language that the page's address names, replacing the text
 * of the elements whose ids are the keys below.
 */
import './styles/noticePage.css';
import { showInLanguage } from './noticePage';

showInLanguage({
  id: {
    maintenanceTitle: 'DALAM PERBAIKAN',
    maintenanceText:
      'Kami sedang melakukan perbaikan untuk menyediakan pengalaman bermain yang lebih baik. Akan kembali segera!',
  },
  cn: {
    maintenanceTitle: '正在维修',
    maintenanceText: '我们目前正在进行维护，以为您提供更好的游戏体验。我们很快就会上线，请敬请期待！',
  },
  tw: {
    maintenanceTitle: '正在维修',
    maintenanceText: '我們目前正在進行維護，以為您提供更好的遊戲體驗。我們很快就會上線，請敬請期待！',
  },
});

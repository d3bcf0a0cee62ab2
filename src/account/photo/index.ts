import { $app } from '../../app/app';
import { withProgress } from '../../app/dialogs/progress';
import { base64ToBlob } from '../../app/helpers';
import { con } from '../../app/log';
import { screenName } from '../../app/pages/screens';
import { ajaxJsonp } from '../../app/requests';
import { formOf } from '../parts/form';
import { openFormPage } from '../parts/formPage';
import { cropper } from './cropper';

/** The size from which on a PNG is taken to show something. A smaller one is reported to the service as empty. */
const LEAST_PHOTO_BYTES = 1000;

/** The page on which the player cuts a photo of his own to a circle. */
export async function update_head(): Promise<void> {
  const path = 'dist/html/lobby_updatephoto.html';
  const page = await openFormPage({ key: 'update_head', path, title: 'change photo', back: '#/profile', build });
  page?.scope.add(page.view.clear);
}

function build(root: HTMLElement) {
  const form = formOf(root);
  const file = form.find('#inputUpload');
  const crop = cropper(form.find('#uploadDemo'), form.find('#uploadZoom'), form.find('#uploadRotateImg'));

  async function show(photo: Blob): Promise<void> {
    form.clearComplaints();
    if (!(await withProgress(crop.show(photo)))) form.complain('This file is not a picture.', 'error');
  }

  const shell = globalThis.nativeShell;
  /** Shows a picture that the player takes or chooses in the app. When he takes none, that is only logged. */
  async function fromDevice(source: 'camera' | 'album'): Promise<void> {
    const data = await shell?.getPicture?.({ source, quality: 80, width: 600, height: 600 }).catch(con);
    if (data) await show(base64ToBlob(data, 'image/png'));
  }
  form.find('#uploadTakePhoto').hidden = !shell?.getPicture;
  form.find('#uploadTakePhoto').onclick = () => fromDevice('camera');
  form.find('#uploadSelectPhoto').onclick = () => (shell?.getPicture ? fromDevice('album') : file.click());
  file.onchange = () => {
    const [photo] = file.files ?? [];
    if (photo) void show(photo);
    // The field is emptied, so that the same file may be chosen again.
    file.value = '';
  };

  form.onSubmit(async () => {
    const head = await crop.cut();
    if (!head) return form.complain('Select a photo to upload to your profile', 'warn');
    const reply = await ajaxJsonp(
      'uploadHead.php',
      { ...(head.size < LEAST_PHOTO_BYTES && { isEmpty: 1 }), head },
      form.requestOptions(),
    );
    if (!reply?.files?.url) return;
    $app.updateProfile('head', reply.files.url);
    if (screenName() === 'update_head') location.hash = '#/profile';
  });

  return {
    clear() {
      crop.clear();
      form.clearComplaints();
    },
  };
}

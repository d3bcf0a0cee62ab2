import express, { type Request, type Response, type Router } from 'express';
import { textsOf } from './fields';

/** The pictures by name, each with further words that find it. */
const pictures = Object.entries({
  'money-mouth-face': 'money rich win',
  'smiling-face-with-sunglasses': 'cool win',
  'face-with-tears-of-joy': 'laugh lol happy',
  'loudly-crying-face': 'cry sad lose',
  'partying-face': 'party happy win',
  'face-screaming-in-fear': 'shock wow lose',
  'thumbs-up': 'good yes ok hand',
  'clapping-hands': 'bravo good hand',
  'four-leaf-clover': 'luck good',
  'money-bag': 'rich win bank',
  fire: 'hot win',
  ox: 'niu bull animal',
  'thinking-face': 'hmm',
  'sleeping-face': 'slow tired',
  'enraged-face': 'angry lose',
  'winking-face': 'happy',
  'star-struck': 'face wow happy win',
  'exploding-head': 'face wow shock',
  'face-blowing-a-kiss': 'love',
  'zany-face': 'crazy happy',
  'pleading-face': 'please sad',
  'folded-hands': 'please thanks luck hand',
  'waving-hand': 'hello hi bye',
  'money-with-wings': 'lose gone',
  crown: 'banker king win',
  trophy: 'win cup',
  'clinking-beer-mugs': 'cheers drink party',
  'broken-heart': 'sad lose love',
});

const backgrounds = ['#2b6fd6', '#7b4fc4', '#159a9c', '#d6498f', '#e06a1e', '#219653'];

/**
 * Answers in place of the picture search that the chat of ggniu uses, which is somebody else's service. It takes any
 * key of 32 hexadecimal digits.
 */
export function pictureSearch(): Router {
  const search = express.Router();

  /** Answers with the wanted page of the pictures that were found, or refuses a wrong key. */
  function answer(request: Request, response: Response, found: typeof pictures): void {
    const { api_key = '', offset, limit } = textsOf(request.query);
    if (!/^[0-9a-f]{32}$/.test(api_key)) return void response.status(401).json({ message: 'Invalid key' });
    const from = Math.max(0, Number(offset) || 0);
    const host = `${request.get('x-forwarded-proto') ?? request.protocol}://${request.get('host')}`;
    const data = found.slice(from, from + (Number(limit) || 12)).map(([name]) => {
      return { id: name, images: { fixed_width_small: { url: `${host}${request.baseUrl}/${name}.svg` } } };
    });
    response.json({ data });
  }

  // The chat first shows pictures by their ids, which only the real search knows: it gets as many of ours.
  search.get('/v1/gifs', (request, response) => {
    answer(request, response, pictures.slice(0, (textsOf(request.query).ids ?? '').split(',').length));
  });
  search.get('/v1/gifs/search', (request, response) => {
    const word = (textsOf(request.query).q ?? '').trim().toLowerCase();
    answer(
      request,
      response,
      pictures.filter((picture) => picture.join(' ').includes(word)),
    );
  });
  search.get('/:name.svg', async (request, response, next) => {
    const index = pictures.findIndex(([name]) => name === request.params.name);
    if (index < 0) return next();
    const { emoji } = await import('../art/noto');
    const sway = '<animateTransform attributeName="transform" type="rotate" dur="1.2s" repeatCount="indefinite" ';
    const drawing = `${emoji(request.params.name, 50, 50, 68)}${sway}values="-8 50 70;8 50 70;-8 50 70"/>`;
    response
      .type('svg')
      .set('Cache-Control', 'max-age=3600')
      .send(
        `<svg xmlns="http://www.w3.org/2000/svg" width="100" height="100" viewBox="0 0 100 100">` +
          `<rect width="100" height="100" fill="${backgrounds[index % backgrounds.length]}"/><g>${drawing}</g></svg>`,
      );
  });
  return search;
}

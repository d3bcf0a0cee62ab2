/*
 * Buffers a multipart body whole, up to 2 MB, then lets the platform's own `Response` parse it;
 * other requests pass through unchanged.
 */
import express, { type RequestHandler } from 'express';

/** Reads a multipart form: its texts become the body, and its file `response.locals.file`. */
export const readUpload: RequestHandler[] = [
  express.raw({ type: 'multipart/form-data', limit: '2mb' }),
  async (request, response, next) => {
    if (!Buffer.isBuffer(request.body)) return next();
    // This header holds the boundary between the parts, without which `formData` can't split them;
    // a form that can't be parsed counts as empty.
    const headers = { 'Content-Type': request.get('Content-Type') ?? '' };
    const form = await new Response(new Uint8Array(request.body), { headers }).formData().catch(() => new FormData());
    request.body = {};
    for (const [name, value] of form) {
      // Of texts with the same name, or of several files, the last one wins.
      if (typeof value === 'string') request.body[name] = value;
      else response.locals.file = Buffer.from(await value.arrayBuffer());
    }
    next();
  },
];

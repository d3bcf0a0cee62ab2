import { Router } from 'express';
import type { Sockets } from './sockets';
import type { World } from './world';

export function createFaults(_world: World, _sockets: Sockets): Router {
  return Router();
}

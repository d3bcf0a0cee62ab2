/** Gives a socket its handlers, by event. */
export function listenGuarded(socket: SocketIOClient.Socket, handlers: object): void {
  for (const [event, handler] of Object.entries<(...values: never[]) => void>({ ...handlers })) {
    socket.on(event, (...values: never[]) => guarded(event, () => handler(...values)));
  }
}

/** When the handler fails, at once or later, only this event is lost, and the page goes on. */
export function guarded(event: string, handle: () => unknown): void {
  const report = (error: unknown) => console.error(`"${event}" could not be handled`, error);
  try {
    const handled = handle();
    if (handled instanceof Promise) handled.catch(report);
  } catch (error) {
    report(error);
  }
}

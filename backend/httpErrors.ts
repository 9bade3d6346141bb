import type { NextFunction, Request, Response } from 'express'

/** A refusal that travels as its status and body. */
export class Refusal extends Error {
  constructor(
    readonly status: number,
    readonly body: Record<string, unknown>,
  ) {
    super(`${status} ${JSON.stringify(body)}`)
  }
}

export function notFound(what: string): Refusal {
  return new Refusal(404, { err: 'not_found', what })
}

/** Express knows an error handler by its four parameters. */
export function sendErrors(error: unknown, _request: Request, response: Response, next: NextFunction): void {
  if (response.headersSent) return next(error)
  if (error instanceof Refusal) {
    response.status(error.status).json(error.body)
    return
  }
  const status = (error as { status?: unknown }).status
  if (typeof status === 'number' && status < 500) {
    response.status(status).json({ err: 'bad_request' })
    return
  }
  console.error(error)
  response.status(500).json({ err: 'server_error' })
}

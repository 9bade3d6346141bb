export { no_workers_fn } from './reduction/noWorkers'
export { reduce_quadrants } from './reduction/reduce'
export { ref } from './reduction/ref'

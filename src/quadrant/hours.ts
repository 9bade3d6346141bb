export * from './hours/arithmetic'
export * from './hours/breaks'
export * from './hours/flags'
export * from './hours/split'

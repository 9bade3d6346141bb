export * from './requestDays'
export * from './requestHours'
export * from './vacations'

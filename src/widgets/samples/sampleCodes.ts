/*
 * Fills the shared `rootScope` with made-up codes, categories and a company, so that pickers have
 * something to list. Each call replaces the lists as a whole, so it can be repeated. The overtime
 * types are exported instead of being stored there.
 */
import { rootScope } from '@/core/rootScope'
import type { Company } from '@/core/types'

/**
 * Turns `{ EUR: 'Euro' }` into `[{ code: 'EUR', name: 'Euro' }]`, in the order written.
 */
const rows = (codes: Record<string, string>) => Object.entries(codes).map(([code, name]) => ({ code, name }))

export const overtimeTypes = [
  { _id: 'paid', code: 'H1', description: 'Horas pagadas' },
  { _id: 'rest', code: 'H2', description: 'Compensadas con descanso' },
]

/** Everything that the code pickers list. */
export function fillCodeLists(): void {
  rootScope.allowance_codes = rows({ full: 'Dieta completa', half: 'Media dieta' })
  rootScope.coinTypes = rows({ EUR: 'Euro', USD: 'Dólar estadounidense', GBP: 'Libra esterlina' })
  // Beside ordinary names there is a very long one and one marked invisible.
  rootScope.expenseCategories = [
    ...rows({
      meal_expense: 'Comida',
      parking_expense: 'Aparcamiento',
      highway_expense: 'Peaje',
      travel_expense: 'Viaje',
      taxi_expense: 'Taxi',
      fuel_expense: 'Combustible',
      doctor_expense: 'Médico',
      gift: 'Regalos a clientes, muestras y material de promoción para ferias',
    }),
    { code: 'old', name: 'Comida (antigua)', invisible: true },
  ]
  // Settings already in the parametrization are kept except for the three lists set here; other
  // fields of the former company are lost. The projects run from P-000 to P-799.
  const company: Company = {
    _id: 'company',
    projects: Array.from({ length: 800 }, (_, index) => ({
      accountProject: `P-${String(index).padStart(3, '0')}`,
      description: `Proyecto ${index}`,
    })),
    parametrization: {
      ...rootScope.company?.parametrization,
      gps_locations: ['Madrid', 'Sevilla', 'Barcelona'].map((name) => ({ _id: name, name })),
      clocking_reasons: ['regular_schedule', 'on_call', 'other'].map((code) => ({ code })),
      locations: [
        { _id: 'es', code: 'ES', description: 'Territorio nacional' },
        { _id: 'eu', code: 'EU', description: 'Europa' },
      ],
    },
  }
  rootScope.company = company
}

/** What is done when somebody joins, leaves or changes: the steps from which sample processes are made. */
export interface TaskPlan {
  /**
   * Also what the tests find a task by, for example the one whose name starts with "Firmar", so a
   * new wording here can break them.
   */
  name: string
  /** Names of functional roles. */
  roles: string[]
  /** Days from the process's own day until it is due; none for a task without a date. */
  due?: number
  /**
   * HTML in a string, with paragraphs, lists and links; shown as plain text, its tags would be
   * visible.
   */
  description?: string
  /** What is sent to the person when the task is started. */
  asks?: { type: 'signature' | 'certified_delivery' | 'form'; name: string }[]
}

/**
 * Keyed by the name of the process, in exactly this spelling and case. Steps need not stand in
 * order of their days: Offboarding runs -2, 0, 0, -5, -1. A negative number lies before the
 * process's own day, so -3 is three days ahead of it, and a step without one, such as handing out
 * work clothes, has no date. Roles mix department names with general ones such as team_leader or
 * employee, and a step may name several. The tests lean on this content: they expect eight tasks
 * in an Onboarding process, and two signature requests when the contract task is started.
 */
export const plans: Record<string, TaskPlan[]> = {
  Onboarding: [
    {
      name: 'Preparar el puesto y el equipo informático',
      roles: ['Informática'],
      due: -3,
      description:
        '<p>Debe estar <b>listo antes del primer día</b>:</p><ul><li>Portátil y teléfono</li><li>Cuenta de correo</li><li>Acceso a las carpetas del equipo</li></ul>',
    },
    { name: 'Dar de alta en la Seguridad Social', roles: ['Nóminas'], due: -1 },
    {
      name: 'Firmar el contrato y la protección de datos',
      roles: ['Recursos Humanos'],
      due: 0,
      description:
        '<p>Los dos documentos se envían al iniciar la tarea. <a href="https://miravalle.example/acogida">Guía de acogida</a></p>',
      asks: [
        { type: 'signature', name: 'Contrato de trabajo' },
        { type: 'signature', name: 'Protección de datos' },
      ],
    },
    { name: 'Presentar al equipo', roles: ['team_leader'], due: 0 },
    {
      name: 'Acompañar durante la primera semana',
      roles: ['team_mate'],
      due: 5,
      description: '<p>Comedor, vestuarios, turnos de descanso y a quién preguntar cada cosa.</p>',
    },
    {
      name: 'Formación en prevención de riesgos laborales',
      roles: ['employee', 'Prevención de riesgos'],
      due: 9,
      asks: [{ type: 'certified_delivery', name: 'Información de riesgos del puesto' }],
    },
    { name: 'Entregar la ropa de trabajo', roles: ['Recursos Humanos'] },
    {
      name: 'Conversación de los primeros 30 días',
      roles: ['team_leader', 'employee'],
      due: 30,
      asks: [{ type: 'form', name: 'Tus primeros 30 días' }],
    },
  ],
  Offboarding: [
    { name: 'Preparar el finiquito', roles: ['Nóminas'], due: -2 },
    { name: 'Recoger el portátil y cerrar las cuentas', roles: ['Informática'], due: 0 },
    { name: 'Recoger llaves, tarjeta y ropa de trabajo', roles: ['Recursos Humanos'], due: 0 },
    { name: 'Repartir el trabajo pendiente', roles: ['team_leader'], due: -5 },
    {
      name: 'Entrevista de salida',
      roles: ['Recursos Humanos'],
      due: -1,
      asks: [{ type: 'form', name: 'Encuesta de salida' }],
    },
  ],
  'CAMBIO DE PUESTO': [
    { name: 'Acordar las nuevas funciones', roles: ['team_leader', 'employee'], due: -7 },
    {
      name: 'Firmar el anexo del contrato',
      roles: ['employee'],
      due: 1,
      asks: [{ type: 'signature', name: 'Anexo del contrato' }],
    },
    { name: 'Traspasar las tareas del puesto anterior', roles: ['employee'], due: 6 },
    { name: 'Revisar los accesos a los programas', roles: ['Informática'], due: 2 },
  ],
  'Seguridad en planta': [
    { name: 'Revisar los extintores de la nave', roles: ['Prevención de riesgos'], due: 3 },
    { name: 'Leer el plan de evacuación', roles: ['all_company'], due: 12 },
  ],
}

/**
 * A separate set with the same shape. Its key is written in lower case, unlike Onboarding above,
 * so a lookup with the other spelling finds nothing here.
 */
export const logisticsPlans: Record<string, TaskPlan[]> = {
  onboarding: [
    { name: 'Enseñar el almacén', roles: ['Almacén'], due: 0 },
    { name: 'Entregar el carné de carretillero', roles: ['team_leader'], due: 4 },
  ],
}

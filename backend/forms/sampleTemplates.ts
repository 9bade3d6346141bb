/*
 * Holds the questionnaires of the sample company as plain data and turns them into template
 * records. Questions have keys, and `logic` names the key to go to next. In `climate`, answer "c"
 * to `place` leads to `home` and from there to `satisfaction`, while other answers lead to `desk`;
 * a rating of 3 or more leads to `recommend`, past `why`. A renamed key therefore has to be
 * changed in the `logic` and `answers` that mention it, and in the stored sample answers.
 */
import { idOf } from '../ids.ts'
import { companyId } from '../sample/ids.ts'
import type { StoredRecord } from '../store.ts'

/**
 * Values are letters by position, from 97, which is "a": the second label gets "b". Stored answers
 * and `correct_answers` use these letters, so a label put in between shifts their meaning. In
 * `safety`, `exit: 'b'` is the nearest way out, and `gear` marks a, b and d, the cap, the gloves
 * and the shoes.
 */
const choices = (...labels: string[]) =>
  labels.map((label, index) => ({ label, value: String.fromCharCode(97 + index) }))

/**
 * A jump with a single condition. `field` is the key of the question whose answer is compared, and
 * `to` the key of the question to show if it holds.
 */
const when = (field: string, comparison: string, value: unknown, to: string) => ({
  operator: 'single',
  conditions: [{ field, comparison, value }],
  to,
})

/**
 * Serves as the whole `options` of a question or is spread into larger ones. It is one shared
 * object, so changing it in place would affect every question that uses it directly.
 */
const required = { required: true }

/** By the name that the requests' samples use. */
const templates: Record<string, { form: unknown[]; answers?: unknown }> = {
  climate: {
    form: [
      {
        key: 'welcome',
        type: 'rich-text',
        name: '<h3>Cómo trabajamos</h3><p>Diez minutos para contarnos <strong>qué mejorarías</strong>.</p>',
        options: {},
      },
      {
        key: 'place',
        type: 'radio',
        name: '¿Dónde trabajas la mayor parte del tiempo?',
        options: { ...required, options: choices('En la oficina', 'En la fábrica', 'En casa') },
        logic: [when('place', 'eq', 'c', 'home'), { operator: 'else', to: 'desk' }],
      },
      {
        key: 'home',
        type: 'checkbox',
        name: '¿Qué te falta en casa?',
        options: { options: choices('Una pantalla', 'Una silla mejor', 'Mejor conexión') },
        logic: [{ operator: 'always', to: 'satisfaction' }],
      },
      {
        key: 'desk',
        type: 'select',
        name: '¿Qué servicios utilizas?',
        options: { multiple: true, options: choices('Comedor', 'Aparcamiento', 'Gimnasio', 'Ruta') },
      },
      {
        key: 'satisfaction',
        type: 'rate',
        name: '¿Qué te parece tu puesto de trabajo?',
        options: required,
        logic: [when('satisfaction', 'gte', 3, 'recommend')],
      },
      { key: 'why', type: 'textarea', name: '¿Qué tendría que cambiar?', options: required },
      {
        key: 'recommend',
        type: 'grade',
        name: '¿Recomendarías la empresa a una amistad?',
        options: { max: 10 },
      },
      {
        form: [
          { key: 'since', type: 'date', name: '¿Desde cuándo estás en tu equipo?', options: {} },
          { key: 'start', type: 'time', name: '¿A qué hora preferirías empezar?', options: {} },
          { key: 'kilometres', type: 'number', name: '¿A cuántos km vives?', options: { min: 0, max: 300 } },
        ],
      },
      {
        key: 'shift',
        type: 'select',
        name: '¿Qué turno prefieres?',
        options: { options: choices('Mañana', 'Tarde', 'Noche') },
      },
      { key: 'talk', type: 'switch', name: '¿Quieres que hablemos contigo?', options: {} },
      { key: 'nickname', type: 'input', name: 'Un lema para el equipo', options: {} },
    ],
  },
  safety: {
    form: [
      {
        key: 'exit',
        type: 'radio',
        name: 'Suena la alarma de incendios. ¿Qué haces primero?',
        options: {
          ...required,
          options: choices('Recoger mis cosas', 'Salir por la salida más cercana', 'Esperar en el ascensor'),
        },
      },
      {
        key: 'gear',
        type: 'checkbox',
        name: '¿Qué es obligatorio en la línea de envasado?',
        options: { options: choices('Gorro', 'Guantes', 'Auriculares', 'Calzado de seguridad') },
      },
      {
        key: 'extinguisher',
        type: 'radio',
        name: '¿Qué extintor se usa en un cuadro eléctrico?',
        options: { ...required, options: choices('De agua', 'De CO₂', 'De espuma') },
      },
    ],
    answers: {
      correct_answers: { exit: 'b', gear: { a: true, b: true, d: true }, extinguisher: 'b' },
      answers_points: { gear: 2 },
      config: { score_per_question: 1 },
    },
  },
  talk: {
    form: [
      { key: 'best', type: 'textarea', name: '¿Qué te ha salido mejor?', options: required },
      { key: 'help', type: 'textarea', name: '¿En qué necesitas ayuda?', options: {} },
      { key: 'grade', type: 'grade', name: 'Ponle una nota a estos días', options: required },
    ],
  },
}

/**
 * Records, sample requests and tasks all get the id from here, so they agree without looking each
 * other up. An unknown name is not noticed: it yields an id that no template has. It must stand
 * above `taskFormId`, which calls it while the module loads.
 */
export const formTemplateId = (name: string): string => idOf(`form template:${name}`)

/** What tasks send. */
export const taskFormId = formTemplateId('talk')

/**
 * The key in `templates` goes into the id but not into the record. `answers` is present just for
 * `safety`; the other two have no right or wrong.
 */
export const formTemplateRecords = (): StoredRecord[] =>
  Object.entries(templates).map(([name, template]) => ({
    _id: formTemplateId(name),
    companies_id: companyId('miravalle'),
    ...template,
  }))

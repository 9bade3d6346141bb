import { computed, type WritableComputedRef } from 'vue'
import type { RequestData } from '@/core/types'
import type { AnyRequest } from './AnyRequestCtrl'

/** One value of what the request holds, for the `v-model` of its field. */
export const dataField = <Name extends keyof RequestData>(
  screen: Pick<AnyRequest, 'data' | 'edit'>,
  name: Name,
): WritableComputedRef<RequestData[Name]> =>
  computed({
    get: () => screen.data[name],
    set: (typed) => screen.edit((request) => ((request.data ??= {})[name] = typed)),
  })

import { computed, type WritableComputedRef } from 'vue'
import type { RequestData } from '@/core/types'
import type { AnyRequest } from './AnyRequestCtrl'

/** One value of what the request holds, for the `v-model` of its field. */
export const dataField = <Name extends keyof RequestData>(
  any: Pick<AnyRequest, 'data' | 'edit'>,
  name: Name,
): WritableComputedRef<RequestData[Name]> =>
  computed({
    get: () => any.data[name],
    set: (typed) => any.edit((request) => ((request.data ??= {})[name] = typed)),
  })

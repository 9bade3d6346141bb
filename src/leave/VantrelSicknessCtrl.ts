import { provinces as allProvinces } from '@/core/codeTables'
import { MasterDataService } from '@/core/MasterDataService'
import { rootScope } from '@/core/rootScope'
import type { RequestData } from '@/core/types'
import { t } from '@/l10n/translator'
import type { AnyRequest } from '@/requests/classic/AnyRequestCtrl'
import { dialogTexts } from '@/requests/confirmations'
import { showErrorMessage } from '@/widgets/messages/toasts'
import { changeEventType, changeSicknessType, changeStartDate } from './vantrel/report'

/** The last two rows of the list are no provinces, and no medical centre lies there. */
const provinces = allProvinces.filter(({ code }) => Number(code) <= 52)

const texts = (question: string) => dialogTexts(`sickness_detail_vantrel.${question}_warning_message`)

/** A sick-leave report that the company passes on to the social security, on its screen and while it is filed. */
export function VantrelSicknessCtrl(screen: AnyRequest) {
  const write = (change: (data: RequestData) => void) =>
    screen.edit((request) => change((request.data ??= {})))

  /** Only these companies need this list, so the session comes without it. */
  async function loadDischargeCauses(): Promise<void> {
    try {
      rootScope.vantrel_master_tables = await MasterDataService.get('sickness_leave_fit_type')
    } catch {
      if (!rootScope.vantrel_master_tables) showErrorMessage(t('toasts.error_try_again'))
    }
  }
  void loadDischargeCauses()

  const home = rootScope.employee?.address?.state?.code
  if (!screen.isStored && home) write((data) => (data.hospital_province ??= home))

  return {
    provinces,
    write,
    changeSicknessType: () => write(changeSicknessType),
    changeStartDate: () => write(changeStartDate),
    changeEventType() {
      write(changeEventType)
      if (!rootScope.vantrel_master_tables) void loadDischargeCauses()
    },
    approveAndFinishVantrelSickness: () => screen.approveAndCloseRequest(texts('approve')),
    rejectVantrelSickness: () => screen.rejectRequest(texts('reject')),
  }
}
export type VantrelSickness = ReturnType<typeof VantrelSicknessCtrl>

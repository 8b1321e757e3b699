#include "config/tables/shop/config_shop_bank_cash_progression.h"

#include "liveops/short_time/event_short_time_controller.h"

namespace Orvale {

DESCRIBE(ConfigShopBankCashProgressionRecord, MaxMissionID, Multiplier)
CONFIG_TABLE(ConfigShopBankCashProgression)

ConfigShopBankCashProgressionRecord* ConfigShopBankCashProgression::GetConfigById(int mission,
                                                                                  bool forceCheck) const {
    if (records.empty()) return nullptr;
    if (!forceCheck && EventShortTimeController::IsInSpecialSpace()) return records.front();
    for (std::size_t i = records.size(); i-- > 1;)
        if (records[i]->MaxMissionID <= mission) return records[i];
    return records.front();
}

}  // namespace Orvale

#include "config/tables/shop/config_shop_bank_cash_progression.h"

#include "liveops/short_time/event_short_time_controller.h"

namespace Orvale {

DESCRIBE(ConfigShopBankCashProgressionRecord, MaxMissionID, Multiplier)
CONFIG_TABLE(ConfigShopBankCashProgression)

ConfigShopBankCashProgressionRecord* ConfigShopBankCashProgression::GetConfigById(int mission,
                                                                                  bool forceCheck) const {
    if (records.empty()) return nullptr;
    if (!forceCheck && EventShortTimeController::IsInSpecialSpace()) return records.front();
    // The rows are sorted by mission. The first one also counts for players who haven't reached any row yet.
    auto* reached = FindLast([&](const auto& row) { return row.MaxMissionID <= mission; });
    return reached ? reached : records.front();
}

}  // namespace Orvale

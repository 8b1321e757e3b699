#include "config/tables/cards/config_card_upgrade.h"

namespace Orvale {

DESCRIBE(ConfigCardUpgradeRecord, ID, IDCard, Level, ValueX, ValueY, ValueZ, CardNeed, Cash)
DESCRIBE(ConfigBoxRecord, ID, Name, Image, Quantity, GuaranteeCommon, GuaranteeUncommon, GuaranteeRare,
         GuaranteeLegendary, RateCommon, RateUncommon, RateRare, RateLegendary)
CONFIG_TABLE(ConfigCardUpgrade)  // no slot holds the table ConfigBox, so it needs no such line

std::vector<ConfigCardUpgradeRecord*> ConfigCardUpgrade::GetConfigByCardID(int cardID) const {
    return FindAll([&](const auto& row) { return row.IDCard == cardID; });
}

}  // namespace Orvale

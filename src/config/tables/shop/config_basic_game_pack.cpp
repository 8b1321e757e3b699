#include "config/tables/shop/config_basic_game_pack.h"

namespace Orvale {

// In a pair such as (oldValue, "0"), the text is the value of an empty cell.
DESCRIBE(PackConfig, index, value, (oldValue, "0"), fakePrice, typeA, Price, newPrice, priceType, paymentType,
         (paymentParam, "0"), paymentIdx, bonus, bonusText, icon, tagIndex, (idText, "0"), (iOSValue, "0"),
         (iOSPrice, "0"), (iOSNewPrice, "0"), (iOSBonus, "0"), (wp8Value, "0"), (wp8Price, "0"),
         (wp8NewPrice, "0"), (wp8Bonus, "0"), (nIAID, "0"), (nIAValue, "0"), (nIAPrice, "0"),
         (nIANewPrice, "0"), (nIABonus, "0"))
CONFIG_TABLE(ConfigBasicGamePack)

void ConfigBasicGamePack::OnDataLoaded() {
    for (const char* key : {"index", "typeA", "paymentIdx"}) RebuildIndexField(key);
}

}  // namespace Orvale

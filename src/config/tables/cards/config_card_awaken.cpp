/*
 * Groups the awakenings by card when the table loads, and answers from these groups which
 * awakenings a card has reached at a level. The searches share the map DicCardIDRecords and need
 * each card's rows in ascending order of LvRequire.
 */
#include "config/tables/cards/config_card_awaken.h"

#include "meta/cards/card_text.h"

namespace Orvale {

// An empty cell counts as the text beside its field.
DESCRIBE(ConfigCardAwakenRecord, IdCard, LvRequire, StrCardStat, (DescriptionID, "0"), (Desc1, "0"),
         (Value1, "0"), UnitValue1, (Desc2, "0"), (Value2, "0"), UnitValue2, (Desc3, "0"), (Value3, "0"),
         UnitValue3, (Desc4, "0"), (Value4, "0"), UnitValue4)
CONFIG_TABLE(ConfigCardAwaken)

void ConfigCardAwakenRecord::ParseData() { CardStat = engine::ParseEnum<Orvale::CardStat>(StrCardStat); }

std::string ConfigCardAwakenRecord::Description() const {
    return DescriptionID < 1 ? std::string() : CardText(DescriptionID, {Value1, Value2, Value3, Value4});
}

void ConfigCardAwaken::OnDataLoaded() {
    ParseRecords();
    // The lists grow by push_back, so without this line a second load would add to the old
    // pointers.
    DicCardIDRecords.clear();
    for (ConfigCardAwakenRecord* awakening : records)
        DicCardIDRecords[awakening->IdCard].push_back(awakening);
}

const std::vector<ConfigCardAwakenRecord*>& ConfigCardAwaken::Of(int cardID) const {
    // The function returns a reference, so the empty list must outlive the call.
    static const std::vector<ConfigCardAwakenRecord*> none;
    const auto found = DicCardIDRecords.find(cardID);
    return found == DicCardIDRecords.end() ? none : found->second;
}

ConfigCardAwakenRecord* ConfigCardAwaken::GetFirstConfigByCardID(int cardID) const {
    return Of(cardID).empty() ? nullptr : Of(cardID).front();
}

int ConfigCardAwaken::GetLevelAwakenByCardIDAndLevel(int cardID, int level) const {
    constexpr int kNeverAwakens = -1;
    const auto& awakenings = Of(cardID);
    if (awakenings.empty()) return kNeverAwakens;
    // Counts down from the last awakening. With LvRequire 5, 10 and 15 and level 12, it starts at
    // 3, drops the 15 and returns 2.
    int reached = static_cast<int>(awakenings.size());
    while (reached > 0 && awakenings[reached - 1]->LvRequire > level) --reached;
    return reached;
}

ConfigCardAwakenRecord* ConfigCardAwaken::GetCurrentConfigByCardIDAndLevel(int cardID, int level) const {
    const int reached = GetLevelAwakenByCardIDAndLevel(cardID, level);
    // Both 0 (none reached yet) and -1 (no awakenings) give null. The count starts at 1, so the
    // row is at reached - 1.
    return reached > 0 ? Of(cardID)[reached - 1] : nullptr;
}

ConfigCardAwakenRecord* ConfigCardAwaken::GetNextConfigByCardIDAndLevel(int cardID, int level) const {
    for (ConfigCardAwakenRecord* awakening : Of(cardID))
        if (awakening->LvRequire > level) return awakening;
    return nullptr;
}

}  // namespace Orvale

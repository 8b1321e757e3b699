#include "config/tables/progress/config_rank_icon.h"

namespace Orvale {

// In a pair such as (back1, "E"), the text is the value of an empty cell.
DESCRIBE(RankIconConfig, ID, (back1, "E"), (back2, "E"), (icon1, "E"), (icon2, "E"), (icon3, "E"),
         (icon4, "E"), (icon5, "E"), (obIndexNeo, "0"), (adjustY, "0"))
CONFIG_TABLE(ConfigRankIcon)

void ConfigRankIcon::OnDataLoaded() { RebuildIndexField("ID"); }

// The IDs run from 1 without gaps, so the number of rows is also the ID of the last badge.
RankIconConfig* ConfigRankIcon::GetConfigByLevel(int id) const {
    if (RankIconConfig* icon = FindRecordByIndex("ID", id)) return icon;
    return FindRecordByIndex("ID", static_cast<std::uint8_t>(count()));
}

}  // namespace Orvale

#include "config/tables/progress/config_rank_icon.h"

namespace Orvale {

DESCRIBE(RankIconConfig, ID, (back1, "E"), (back2, "E"), (icon1, "E"), (icon2, "E"), (icon3, "E"),
         (icon4, "E"), (icon5, "E"), (obIndexNeo, "0"), (adjustY, "0"))
CONFIG_TABLE(ConfigRankIcon)

void ConfigRankIcon::OnDataLoaded() { RebuildIndexField("ID"); }

RankIconConfig* ConfigRankIcon::GetConfigByLevel(int id) const {
    if (RankIconConfig* icon = FindRecordByIndex("ID", id)) return icon;
    return FindRecordByIndex("ID", static_cast<std::uint8_t>(count()));
}

}  // namespace Orvale

#include "config/tables/loading/config_download.h"

namespace Orvale {

DESCRIBE(ConfigDownloadRecord, BattleIDStart, BattleIDEnd)
CONFIG_TABLE(ConfigDownload)

void ConfigDownload::OnDataLoaded() { RebuildIndexField("BattleIDStart"); }

ConfigDownloadRecord* ConfigDownload::GetConfigDownloadByID(int ID) const {
    return FindFirst([&](const auto& range) { return range.BattleIDStart <= ID && ID <= range.BattleIDEnd; });
}

}  // namespace Orvale

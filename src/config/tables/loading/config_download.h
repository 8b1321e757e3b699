#pragma once

#include "config/config_data_table.h"

namespace Orvale {

struct ConfigDownloadRecord {
    DESCRIBED_RECORD()
    int BattleIDStart = 0;
    int BattleIDEnd = 0;  // the last battle that belongs to the range
};

// Ranges of battles. If a battle needs a download, the scenes of its whole range are downloaded together.
class ConfigDownload : public VAzaveziru::GConfigDataTable<ConfigDownloadRecord> {
public:
    ConfigDownloadRecord* GetConfigDownloadByID(int ID) const;  // `ID` is any battle of the range

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale

#pragma once

#include "config/config_data_table.h"

namespace Orvale {

struct ConfigDownloadRecord {
    DESCRIBED_RECORD()
    int BattleIDStart = 0;
    int BattleIDEnd = 0;  // included
};

// Which battles share one download of their scenes.
class ConfigDownload : public VAzaveziru::GConfigDataTable<ConfigDownloadRecord> {
public:
    ConfigDownloadRecord* GetConfigDownloadByID(int ID) const;  // of a battle

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale

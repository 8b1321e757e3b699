#pragma once

#include "config/config_data_table.h"
#include "terms/event_id.h"

namespace Orvale {

struct ConfigBattlePassIntroRecord {
    DESCRIBED_RECORD()
    int ID = 0;
    std::string strEventID;
    int MissionAppear = 0;  // opens the pass
    std::string strPacingMission;
    std::string strResetBannerNewSession;

    Orvale::EventID EventID = Orvale::EventID::NONE;
    std::vector<int> PacingMission;
    bool ResetBannerNewSession = false;
    void ParseData();
};

// When passes are announced on the world map.
class ConfigBattlePassIntro : public VAzaveziru::GConfigDataTable<ConfigBattlePassIntroRecord> {
public:
    ConfigBattlePassIntroRecord* GetConfigByEventID(EventID eventID) const;

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale

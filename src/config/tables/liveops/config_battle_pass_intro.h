#pragma once

#include "config/config_data_table.h"
#include "terms/event_id.h"

namespace Orvale {

// When a pass opens, and when a banner on the world map reminds the player of it. A pass gives extra rewards
// for quests, raids or tower floors.
struct ConfigBattlePassIntroRecord {
    DESCRIBED_RECORD()
    int ID = 0;
    std::string strEventID;
    int MissionAppear = 0;         // the mission that opens the pass when the player has won it
    std::string strPacingMission;  // numbers joined by "|"
    std::string strResetBannerNewSession;

    // ---- No columns: ParseData takes these from the columns above.
    Orvale::EventID EventID = Orvale::EventID::NONE;  // the pass
    // The banner shows after these numbers of battles: "3|8" means after the third and the eighth. A single
    // number such as 7 means after every 7 battles.
    std::vector<int> PacingMission;
    bool ResetBannerNewSession = false;  // nothing reads this
    void ParseData();
};

class ConfigBattlePassIntro : public VAzaveziru::GConfigDataTable<ConfigBattlePassIntroRecord> {
public:
    ConfigBattlePassIntroRecord* GetConfigByEventID(EventID eventID) const;

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale

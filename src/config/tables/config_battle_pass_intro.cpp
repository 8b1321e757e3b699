#include "config/tables/config_battle_pass_intro.h"

#include "config/exact_name.h"
#include "config/number_list.h"

namespace Orvale {

DESCRIBE(ConfigBattlePassIntroRecord, ID, strEventID, MissionAppear, strPacingMission,
         strResetBannerNewSession)
CONFIG_TABLE(ConfigBattlePassIntro)

void ConfigBattlePassIntroRecord::ParseData() {
    const auto event = ParseExactName<Orvale::EventID>(strEventID);
    if (!event) throw engine::Error(engine::Format("\"{0}\" is no EventID", strEventID));
    const auto reset = engine::ParseBool(strResetBannerNewSession);
    if (!reset)
        throw engine::Error(engine::Format("\"{0}\" is neither True nor False", strResetBannerNewSession));
    EventID = *event;
    PacingMission = NumberList(engine::Replace(strPacingMission, "|", ";"));
    ResetBannerNewSession = *reset;
}

void ConfigBattlePassIntro::OnDataLoaded() {
    RebuildIndexField("ID");
    ParseRecords();
}

ConfigBattlePassIntroRecord* ConfigBattlePassIntro::GetConfigByEventID(EventID eventID) const {
    return FindFirst([&](const auto& row) { return row.EventID == eventID; });
}

}  // namespace Orvale

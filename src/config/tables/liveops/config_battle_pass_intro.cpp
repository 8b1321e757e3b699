/*
 * Turns the text columns of each battle pass row into an event id, a list of numbers and a bool,
 * and finds the row of an event.
 */
#include "config/tables/liveops/config_battle_pass_intro.h"

#include "config/exact_name.h"
#include "config/number_list.h"
#include "config/true_or_false.h"

namespace Orvale {

DESCRIBE(ConfigBattlePassIntroRecord, ID, strEventID, MissionAppear, strPacingMission,
         strResetBannerNewSession)
CONFIG_TABLE(ConfigBattlePassIntro)

void ConfigBattlePassIntroRecord::ParseData() {
    EventID = ExactName<Orvale::EventID>(strEventID);  // unlike with ParseEnum, capital letters matter
    PacingMission = NumberList(strPacingMission, "|");
    ResetBannerNewSession = TrueOrFalse(strResetBannerNewSession);
}

void ConfigBattlePassIntro::OnDataLoaded() {
    RebuildIndexField("ID");
    ParseRecords();
}

ConfigBattlePassIntroRecord* ConfigBattlePassIntro::GetConfigByEventID(EventID eventID) const {
    // This compares the parsed field, which is NONE until ParseData has run, so rows can be found
    // only after loading.
    return FindFirst([&](const auto& row) { return row.EventID == eventID; });
}

}  // namespace Orvale

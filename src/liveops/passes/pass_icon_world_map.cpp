#include "liveops/passes/pass_icon_world_map.h"

#include "config/tables/liveops/config_raid_pass.h"
#include "game/game_hub.h"
#include "game/server_config_manager.h"
#include "liveops/passes/pass_notifiers.h"
#include "liveops/passes/pass_system.h"
#include "liveops/passes/raid_pass_flow.h"
#include "liveops/passes/screens/season_pass_view.h"
#include "meta/quests/quest_notifiers.h"
#include "ui/screens/map/flows/quest_pass_flow.h"

namespace Orvale {

DESCRIBE(PassIconWorldMap, pass, noConnection, imgProgress, txtEndTime, txtPassTier, notiDot)

void PassIconWorldMap::OnCreate() {
    if (pass == EventID::BATTLEPASS_DAILY)
        notiDot->SetNotiContext<QuestPassNotifier>();
    else
        notiDot->SetNotiContext<RaidPassNotifier>();
}

bool PassIconWorldMap::CheckActive() {
    FirstTimeFlag& isNotIntroduced =
        pass == EventID::BATTLEPASS_DAILY ? QuestPassFlow::FirstShow : RaidPassFlow::FirstShow;
    return !isNotIntroduced.Get() && PassSystem::instance()->SeasonOf(pass) != 0;
}

void PassIconWorldMap::Refresh() {
    const int tier = PassSystem::instance()->GetUserPassData(pass)->passTier;
    noConnection->SetActive(!ServerConfigManager::instance()->HaveServerTime);
    txtEndTime->SetText(PassSystem::instance()->RemainText(pass));
    txtPassTier->SetText(tier);
    imgProgress->SetAmount(static_cast<float>(tier) /
                           static_cast<float>(PassSystem::TiersOf(pass).records.size()));
}

void PassIconWorldMap::OnButtonIconClick() {
    // The raid pass belongs to the mode of the daily raid.
    if (pass == EventID::BATTLEPASS_RAIDBOSS) GameHub::instance()->SetMissiontype(MissionType::RaidBoss_QZ2);
    SeasonPassView::Open(pass);
}

}  // namespace Orvale

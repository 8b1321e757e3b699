#include "liveops/passes/raid_pass_flow.h"

#include "config/tables/liveops/config_raid_pass.h"
#include "liveops/passes/pass_system.h"
#include "liveops/raid_boss/raid_boss_manager_qz2.h"
#include "liveops/raid_boss/raid_boss_qz2_view.h"
#include "ui/screens/mission/battle_needs.h"
#include "ui/screens/wrappers/popups.h"

namespace Orvale {

DESCRIBE(RaidPassFlow)

namespace {

constexpr EventID kRaidSeason = EventID::BATTLEPASS_RAIDBOSS;  // the raid pass, in any season
constexpr auto kRaidPassKey = "first_time_unlock_raid_pass";

// The part of the daily raid's screen that contains the button of the raid pass.
engine::Ref<engine::SceneObject> RaidPassGroup() {
    return RaidBoss_QZ2_View::Instance ? RaidBoss_QZ2_View::Instance->go_GroupPass : nullptr;
}

}  // namespace

FirstTimeFlag RaidPassFlow::FirstShow{kRaidPassKey, [] { return GuessFirstTime(kRaidSeason, kRaidPassKey); }};

// `least` means that the pass is never introduced before mission 4, whatever the table says.
RaidPassFlow::RaidPassFlow()
    : PassFlow(kRaidSeason, {.least = 4,
                             .hidesIcon = false,
                             .firstShow = &FirstShow,
                             .priority = TutorialPriority::RaidPass,
                             .text = 102673,
                             .track = "RAID PASS",
                             .highlight = {.maskSize = {30, 30}, .border = {30, 30}}}) {}

bool RaidPassFlow::GatesHold() {
    const auto& tiers = PassSystem::TiersOf(kRaidSeason).records;
    // The introduction ends with the first reward, so the player must be able to claim it.
    const bool canClaimFirst =
        !tiers.empty() && PassSystem::instance()->RaidPassData().passTier >= tiers.front()->level;
    // RaidBoss_QZ2_View::FirstShow is true until the guide has explained the raid itself.
    return canClaimFirst && PassSystem::instance()->SeasonOf(kRaidSeason) != 0 &&
           !RaidBoss_QZ2_View::FirstShow.Get() &&
           MissingBundles::AreCached(RaidBossManager_QZ2::instance()->GetListBundleNames());
}

engine::Routine<> RaidPassFlow::Steps() {
    return LeadFromMap(&Popup_RaidPassBannerView::DescribedType(), RaidPassGroup);
}

}  // namespace Orvale

#include "liveops/passes/tower_pass_flow.h"

#include "config/config_manager.h"
#include "config/tables/liveops/config_tower_pass.h"
#include "meta/tower/tower_info_view.h"
#include "meta/tower/tower_mode_flow.h"
#include "ui/screens/wrappers/popups.h"

namespace Orvale {

DESCRIBE(TowerPassFlow)

namespace {

constexpr auto kTowerPassKey = "first_time_unlock_tower_pass";

// The part of the tower's screen that contains the button of the tower pass.
engine::Ref<engine::SceneObject> TowerPassGroup() {
    return TowerInfoView::Instance ? TowerInfoView::Instance->groupTowerPass : nullptr;
}

}  // namespace

FirstTimeFlag TowerPassFlow::FirstShow{
    kTowerPassKey, [] { return GuessFirstTime(EventID::BATTLEPASS_EXTREME, kTowerPassKey); }};

// "Extreme" is an old name of the tower. `least` means that the pass is never introduced before mission 4,
// whatever the table says.
TowerPassFlow::TowerPassFlow()
    : PassFlow(EventID::BATTLEPASS_EXTREME, {.least = 4,
                                             .hidesIcon = false,
                                             .firstShow = &FirstShow,
                                             .priority = TutorialPriority::TowerPass,
                                             .text = 102674,
                                             .track = "EXTREME PASS",
                                             .highlight = {.maskSize = {30, 30}, .border = {30, 30}}}) {}

bool TowerPassFlow::GatesHold() {
    const auto& floors = ConfigManager::instance()->ConfigTowerPass()->records;
    // CurTower is the floor that the player plays next, so he must have won the first floor with rewards.
    return !floors.empty() && floors.front()->ID < TowerInfoView::CurTower() &&
           MissingBundles::AreCached(TowerModeFlow::GetMainBundleToDownload());
}

engine::Routine<> TowerPassFlow::Steps() {
    return LeadFromMap(&Popup_TowerPassBannerView::DescribedType(), TowerPassGroup);
}

}  // namespace Orvale

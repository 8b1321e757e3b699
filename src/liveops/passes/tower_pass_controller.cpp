#include "liveops/passes/tower_pass_controller.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/liveops/config_tower_pass.h"
#include "core/is_one_of.h"
#include "engine/text/format.h"
#include "meta/tower/tower_info_view.h"

namespace Orvale {

DESCRIBE(TowerPassController::ClaimedTriple, Item1, Item2, Item3)

namespace {

constexpr StoredJson<std::vector<TowerPassController::ClaimedTriple>> kClaimedFloors{
    {{"tower_pass_claimed_reward", Space::Normal}}};

}  // namespace

TowerPassController::TowerPassController() = default;
TowerPassController::~TowerPassController() = default;

std::vector<ConfigTowerPassRecord*> TowerPassController::RowsOf(int phase) {
    const auto [first, last] = FloorsOf(phase);
    return ConfigManager::instance()->ConfigTowerPass()->GetConfigs(first, last);
}

// TowerInfoView::CurTower is the floor that the player plays next. He has won all floors below it.
bool TowerPassController::PaysAlready(int phase) {
    const auto rows = RowsOf(phase);
    return !rows.empty() && rows.front()->ID < TowerInfoView::CurTower();
}

int TowerPassController::SoldFromFloor(int phase) {
    const int row = phase == 1 ? 0 : 1;  // the first or the second of the phase's floors with rewards
    return RowsOf(phase).at(row)->ID;
}
bool TowerPassController::IsSold(int phase) { return SoldFromFloor(phase) < TowerInfoView::CurTower(); }

std::string TowerPassController::PictureOf(int phase, int stars) {
    return engine::Format("TowerPass{0}_{1}Stars", phase, stars);
}

const StoredInt& TowerPassController::Unlock(int phase, int stars) {
    if (phase == 1) return stars == 2 ? Unlock2Stars : Unlock3Stars;
    return stars == 2 ? Unlock2StarsPhase2 : Unlock3StarsPhase2;
}

// Reads the claims when they are needed for the first time. An update may have added floors, so the list
// grows with the table.
auto TowerPassController::ClaimedRewards() -> std::vector<ClaimedTriple>& {
    if (claimedRewards.empty()) claimedRewards = kClaimedFloors.Get();
    const ConfigTowerPassRecord* last = ConfigManager::instance()->ConfigTowerPass()->GetConfigHighestLevel();
    const std::size_t floors = last ? last->ID : 0;
    claimedRewards.resize(std::max(claimedRewards.size(), floors));
    return claimedRewards;
}

bool& TowerPassController::ClaimedFlag(int floor, int stars) {
    ClaimedTriple& claimed = ClaimedRewards().at(floor - 1);
    if (stars == 1) return claimed.Item1;
    return stars == 2 ? claimed.Item2 : claimed.Item3;
}

void TowerPassController::Save() { kClaimedFloors.Set(ClaimedRewards()); }

bool TowerPassController::IsRewardTowerPass(int phase, std::string_view skin) {
    const int first = phase == 2 ? Phase2.first : Phase1.first;
    const int last = phase == 1 ? Phase1.second : Phase2.second;
    return IsOneOf(skin, ConfigManager::instance()->ConfigTowerPass()->GetAllSkins(first, last));
}

}  // namespace Orvale

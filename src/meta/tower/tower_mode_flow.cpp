#include "meta/tower/tower_mode_flow.h"

#include "config/config_manager.h"
#include "config/tables/screens/config_icon_on_map_ui.h"
#include "core/atlas_loader.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "loading/download_manager.h"
#include "meta/tower/tower_info_view.h"
#include "ui/screens/map/control_map_view.h"

namespace Orvale {

DESCRIBE(TowerModeFlow)

namespace {

// Once the guide has introduced the tower (both flags are false), it stays open, even if an update of the
// game unlocks it later than before.
int MissionThatOpensTower() {
    if (!TowerModeFlow::FirstShow.Get() && !TowerModeFlow::FirstDownload.Get()) return 0;
    return ConfigManager::instance()->configIconOnMapUI()->GetMissionUnlockByFunctionName("TowerMode");
}

MissingBundles MissingForFirstFloors() {
    constexpr int kFirstFloor = 1;
    return TowerInfoView::GetSceneToDownload(kFirstFloor, TowerInfoView::kFloorsFetchedAhead);
}

std::vector<std::string> WithTowerBundle(std::vector<std::string> bundles) {
    bundles.push_back(TowerModeFlow::BUNDLE);
    return bundles;
}

}  // namespace

TowerModeFlow::TowerModeFlow()
    : IconFlow({.measure = Measure::HighestWon,
                .firstShow = &FirstShow,
                .priority = TutorialPriority::TowerUnlock,
                .text = 101809,
                .track = "TOWER_UNLOCK",
                .firstDownload = &FirstDownload,
                .content = "Tower"}) {}

void TowerModeFlow::OnCreate() { DownloadManager::Instance()->StartRoutine(LoadBundleData(this)); }

int TowerModeFlow::UnlockValue() const { return MissionThatOpensTower(); }
bool TowerModeFlow::IsUnlock() {
    return DSystem::instance()->userData->HighestMissionWonId() >= MissionThatOpensTower();
}

std::vector<std::string> TowerModeFlow::GetListBundleToDownload() {
    return WithTowerBundle(MissingForFirstFloors().All());
}
std::vector<std::string> TowerModeFlow::GetMainBundleToDownload() {
    return WithTowerBundle(MissingForFirstFloors().scenes);
}
bool TowerModeFlow::IsContentReady() const { return MissingBundles::AreCached(GetListBundleToDownload()); }
void TowerModeFlow::OnWaitAfterTutorial(engine::RoutineHandle wait) {
    DSystem::instance()->FocusTowerCoroutine = wait;
}

void TowerModeFlow::ShowIcon(bool isUnlocked) {
    // While the map exists, the icon never disappears again.
    const auto& map = ControlMapView::instance();
    if (map) map->unlockTower |= isUnlocked;
    IconFlow::ShowIcon(map ? map->unlockTower : isUnlocked);
}

// Waits until the tower is unlocked and its bundle is downloaded. Then loads the pictures.
engine::Routine<> TowerModeFlow::LoadBundleData(engine::Ref<TowerModeFlow> flow) {
    const std::string file = std::string(BUNDLE) + ".qzobj";
    DownloadManager& downloads = *DownloadManager::Instance();
    while (flow && !(IsUnlock() && downloads.IsBundleCachedShort(BUNDLE))) co_await engine::NextFrame();
    if (!flow) co_return;
    co_await downloads.WaitDownload(file);
    if (const auto bundle = downloads.GetBundle(file))
        AtlasLoader::CacheAtlasCDN(bundle->Load<engine::PictureAtlas>("TowerAtlas"));
}

}  // namespace Orvale

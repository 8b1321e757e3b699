#include "battle/level/beacon_manager.h"

#include <algorithm>

#include "battle/gameplay.h"
#include "battle/level/beacon_controller.h"
#include "game/game_hub.h"
#include "loading/bundle_util.h"

namespace Orvale {

DESCRIBE(BeaconSpawnPoint, SpawnPoint)
DESCRIBE(BeaconManager, listBeaconConfigs, BaseBeacon, BaseSimpleBeacon, SpawnPoint, SpawnBeacons,
         StartCharging, Revive, HasNoHarmToBecon)

void BeaconManager::LoadTemplates() {
    if (!BaseBeacon) BaseBeacon = BundleUtil::LoadGameObjectFromBundle("Poly", "BaseBeacon");
    if (!BaseSimpleBeacon)
        BaseSimpleBeacon = BundleUtil::LoadGameObjectFromBundle("Poly", "BaseSimpleBeacon");
}

void BeaconManager::Init(const BattleConfig& config) {
    battleConfig = &config;
    SpawnBeacons();
}

void BeaconManager::SpawnBeacons() {
    LoadTemplates();
    Beacons.clear();
    for (const ConfigMissionBeaconRecord& record : listBeaconConfigs) Beacons.push_back(SpawnBeacon(&record));
}

engine::Ref<BeaconController> BeaconManager::SpawnBeacon(const ConfigMissionBeaconRecord* record) {
    if (!record) return {};
    const int point = record->PositionId;
    // On a map without this place the beacon stands at the world's origin.
    const bool hasPoint = SpawnPoint && point >= 0 && point < std::ssize(SpawnPoint->SpawnPoint);
    const engine::Vec3 position = hasPoint ? SpawnPoint->SpawnPoint[point]->Position() : engine::Vec3{};
    const auto beacon = BaseBeacon->Clone(position)->Get<BeaconController>();
    beacon->ChangeStatus.Add(this, &BeaconManager::OnChangeStatus);
    beacon->Init(*record);
    return beacon;
}

engine::Ref<engine::SceneObject> BeaconManager::SpawnSimpleBeacon(engine::SceneObject* parent,
                                                                  engine::Vec3 position) {
    LoadTemplates();
    return BaseSimpleBeacon->Clone(position, {}, parent);
}

void BeaconManager::StartCharging() {
    for (const auto& beacon : Beacons) beacon->StartCharging();
}

void BeaconManager::Revive() {
    for (const auto& beacon : Beacons) beacon->Rivive();
}

bool BeaconManager::HasNoHarmToBecon() const {
    return std::ranges::all_of(Beacons, [](const auto& beacon) { return beacon->IsNoHarm(); });
}

void BeaconManager::OnChangeStatus(BeaconController& beacon) {
    // A beacon is only Dead when it has lost its health for the second time (see BeaconController::BeHit).
    if (beacon.Status == BEACON_STATUS::Dead) Lose();
    if (beacon.Status == BEACON_STATUS::Full) Win();
}

void BeaconManager::Lose() { Gameplay::instance()->Lose(); }

void BeaconManager::Win() {
    GameHub::instance()->SetIsWin(true);
    Gameplay::instance()->Win();
}

}  // namespace Orvale

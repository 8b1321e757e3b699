#include "battle/level/beacon_manager.h"

#include <algorithm>

#include "battle/gameplay.h"
#include "battle/level/unused/beacon_controller.h"
#include "game/d_system.h"
#include "loading/bundle_util.h"

namespace Orvale {

DESCRIBE(BeaconPlan, HP, PositionId, ChargeTime)
DESCRIBE(BeaconSpawnPoint, SpawnPoint)
DESCRIBE(BeaconManager, listBeaconConfigs, BaseBeacon, BaseSimpleBeacon, SpawnPoint, StartCharging, Revive,
         HasNoHarmToBecon)

void BeaconManager::LoadTemplates() {
    if (!BaseBeacon) BaseBeacon = BundleUtil::LoadGameObjectFromBundle("Poly", "BaseBeacon");
    if (!BaseSimpleBeacon)
        BaseSimpleBeacon = BundleUtil::LoadGameObjectFromBundle("Poly", "BaseSimpleBeacon");
}

void BeaconManager::Init(const BattleConfig&) {
    LoadTemplates();
    for (const BeaconPlan& plan : listBeaconConfigs) Beacons.push_back(SpawnBeacon(plan));
}

engine::Ref<BeaconController> BeaconManager::SpawnBeacon(const BeaconPlan& plan) {
    const bool hasPoint =
        SpawnPoint && plan.PositionId >= 0 && plan.PositionId < std::ssize(SpawnPoint->SpawnPoint);
    const auto beacon =
        BaseBeacon->Clone(hasPoint ? SpawnPoint->SpawnPoint[plan.PositionId]->Position() : engine::Vec3{})
            ->Get<BeaconController>();
    beacon->ChangeStatus.Add(this, &BeaconManager::OnChangeStatus);
    beacon->Init(plan);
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
    if (beacon.Status == BEACON_STATUS::Dead) Gameplay::instance()->Lose();
    if (beacon.Status != BEACON_STATUS::Full) return;
    DSystem::instance()->SetIsWin(true);
    Gameplay::instance()->Win();
}

}  // namespace Orvale

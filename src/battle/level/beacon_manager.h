#pragma once

#include <vector>

#include "config/tables/battles/config_mission_beacon.h"
#include "core/singleton_mono.h"
#include "engine/scene/template.h"

namespace Orvale {

struct BattleConfig;
class BeaconController;

// The places of a map where beacons can stand, by ConfigMissionBeaconRecord::PositionId.
class BeaconSpawnPoint : public engine::Component {
    DESCRIBED(engine::Component)
public:
    std::vector<engine::Ref<engine::SceneObject>> SpawnPoint;
};

// The beacons that the player defends in a battle whose BattleConfig::type is "C". He wins when a beacon
// is fully charged, and loses when a hit leaves a beacon without health for the second time. At present
// nothing fills `listBeaconConfigs`, so no battle has beacons.
class BeaconManager : public SingletonMono<BeaconManager> {
    DESCRIBED(SingletonMono)
public:
    static constexpr float ZOMBIE_ATTACK_RANGE = 1.3f;  // metres from a beacon

    void Init(const BattleConfig& config);
    void SpawnBeacons();  // makes a beacon for each entry of listBeaconConfigs
    // Without a record there is no beacon, and the result is empty.
    engine::Ref<BeaconController> SpawnBeacon(const ConfigMissionBeaconRecord* record);
    // Makes a beacon that does nothing, for screens that show what it looks like.
    engine::Ref<engine::SceneObject> SpawnSimpleBeacon(engine::SceneObject* parent, engine::Vec3 position);
    void StartCharging();           // called when the first enemy enters
    void Revive();                  // called when the player revives: makes all beacons whole again
    bool HasNoHarmToBecon() const;  // whether all beacons have their full health

    void OnChangeStatus(BeaconController& beacon);
    void Win();
    void Lose();

    const BattleConfig* battleConfig = nullptr;
    std::vector<ConfigMissionBeaconRecord> listBeaconConfigs;
    std::vector<engine::Ref<BeaconController>> Beacons;

private:
    void LoadTemplates();

    engine::TemplateRef BaseBeacon, BaseSimpleBeacon;
    engine::Ref<BeaconSpawnPoint> SpawnPoint;
};

}  // namespace Orvale

#pragma once

#include <vector>

#include "config/tables/battles/config_mission_beacon.h"
#include "core/singleton_mono.h"
#include "engine/scene/template.h"

namespace Orvale {

struct BattleConfig;
class BeaconController;

class BeaconSpawnPoint : public engine::Component {
    DESCRIBED(engine::Component)
public:
    std::vector<engine::Ref<engine::SceneObject>> SpawnPoint;
};

// The beacons that a battle of type "C" defends: one that is charged wins it, one that falls twice loses it.
// Nothing fills the list, so no battle has any.
class BeaconManager : public SingletonMono<BeaconManager> {
    DESCRIBED(SingletonMono)
public:
    static constexpr float ZOMBIE_ATTACK_RANGE = 1.3f;

    void Init(const BattleConfig& config);
    void SpawnBeacons();  // one for each of the list
    engine::Ref<BeaconController> SpawnBeacon(const ConfigMissionBeaconRecord* record);  // none for none
    // One that is only to be looked at.
    engine::Ref<engine::SceneObject> SpawnSimpleBeacon(engine::SceneObject* parent, engine::Vec3 position);
    void StartCharging();
    void Revive();
    bool HasNoHarmToBecon() const;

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

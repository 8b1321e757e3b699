#pragma once

#include <vector>

#include "core/singleton_mono.h"
#include "engine/scene/template.h"

namespace Orvale {

struct BattleConfig;
class BeaconController;

// What one beacon is like.
struct BeaconPlan {
    DESCRIBED_RECORD()
    int HP = 0;  // of its shield
    int PositionId = 0;
    float ChargeTime = 0;
};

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
    engine::Ref<BeaconController> SpawnBeacon(const BeaconPlan& plan);
    engine::Ref<engine::SceneObject> SpawnSimpleBeacon(engine::SceneObject* parent,
                                                       engine::Vec3 position);  // to look at
    void StartCharging();
    void Revive();
    bool HasNoHarmToBecon() const;

    std::vector<BeaconPlan> listBeaconConfigs;
    std::vector<engine::Ref<BeaconController>> Beacons;

private:
    void LoadTemplates();
    void OnChangeStatus(BeaconController& beacon);

    engine::TemplateRef BaseBeacon, BaseSimpleBeacon;
    engine::Ref<BeaconSpawnPoint> SpawnPoint;
};

}  // namespace Orvale

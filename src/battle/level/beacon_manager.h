#pragma once

#include <vector>
#include "core/singleton_mono.h"

namespace Orvale {

struct BattleConfig;
class IEnemyTarget;

// The beacons that a battle of type "C" defends. No scene has any.
class BeaconManager : public SingletonMono<BeaconManager> {
    DESCRIBED(SingletonMono)
public:
    void Init(const BattleConfig& config) { battle = &config; }
    void StartCharging() { isCharging = true; }

    const BattleConfig* battle = nullptr;
    bool isCharging = false;
    std::vector<IEnemyTarget*> beacons;
};

}  // namespace Orvale

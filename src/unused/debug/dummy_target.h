#pragma once

#include <vector>

#include "config/tables/battles/config_battle.h"
#include "config/tables/battles/config_mission.h"
#include "core/singleton_mono.h"
#include "unused/zombies/bosses/boss_area.h"

namespace Orvale {

class DummyTarget : public engine::Component {
    DESCRIBED(engine::Component)
public:
    float GetValueDistanceToPlayer(const engine::SceneObject& player) const;  // squared
    float RandomDistance() const;

    float radius = 0;
};

// Two paths of points, which it hands out in turn.
class DummyTargetManager : public SingletonMono<DummyTargetManager> {
    DESCRIBED(SingletonMono)
public:
    using Path = std::vector<engine::Ref<DummyTarget>>;
    // Those of the next path that are nearer to the target than `current` is.
    Path getListTarget(const engine::SceneObject& current, const engine::SceneObject& playerTarget);

    Path listDummyPath1, listDummyPath2;

private:
    engine::Ref<BossArea> bossArea;
    int currPath = 1;
};

// These two only hold records, to be looked at.
class DebugBattle : public engine::Component {
    DESCRIBED(engine::Component)
    BattleConfig Record;
};

class DebugMission : public engine::Component {
    DESCRIBED(engine::Component)
    ConfigMissionRecord Record;
    std::vector<ConfigMissionRecord> Records;
};

}  // namespace Orvale

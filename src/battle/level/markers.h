#pragma once

#include <vector>

#include "core/singleton_mono.h"
#include "engine/scene/scene_object.h"

namespace Orvale {

// These components mark places of a map for certain enemies. They only hold data. So far no enemy uses
// EggSpawnPoint and InitPosZombie.

class EggSpawnPoint : public engine::Component {
    DESCRIBED(engine::Component)
public:
    std::vector<engine::Ref<engine::SceneObject>> SpawnPoint;
};

class InitPosZombie : public SingletonMono<InitPosZombie> {
    DESCRIBED(SingletonMono)
public:
    std::vector<engine::Ref<engine::SceneObject>> pos;
};

// A place to which the boss "sailor" jumps (JumperPos is for the enemy "jumper"). From here he can go on to
// one of `nextpos`, or back to one of `prevertpos`.
class JumpPos : public engine::Component {
    DESCRIBED(engine::Component)
public:
    std::vector<engine::Ref<JumpPos>> nextpos, prevertpos;
};

// The boss "queen" flies along these points in their order. She enters the map along the Appear points. The
// AppearEnd after them only marks the end of this flight. Later she flies along Move points to the next
// Attack point. ReplicaAppear is not used.
class ZombieQueenMovePoint : public engine::Component {
    DESCRIBED(engine::Component)
public:
    DESCRIBED_NESTED_ENUM(PointType, int, Appear = 0, AppearEnd = 1, Move = 2, Attack = 3, ReplicaAppear = 4)
    PointType pointType = PointType::Appear;
};

}  // namespace Orvale

#pragma once

#include <vector>

#include "core/singleton_mono.h"
#include "engine/scene/scene_object.h"

namespace Orvale {

// Places that a scene names for its enemies. They do nothing themselves.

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

// From here the sailor can jump forward to some, and back to others.
class JumpPos : public engine::Component {
    DESCRIBED(engine::Component)
public:
    std::vector<engine::Ref<JumpPos>> nextpos, prevertpos;
};

// The queen takes them in their order: those to appear up to an AppearEnd, later all up to an Attack.
class ZombieQueenMovePoint : public engine::Component {
    DESCRIBED(engine::Component)
public:
    DESCRIBED_NESTED_ENUM(PointType, int, Appear = 0, AppearEnd = 1, Move = 2, Attack = 3, ReplicaAppear = 4)
    PointType pointType = PointType::Appear;
};

}  // namespace Orvale

#pragma once

#include <limits>

#include "engine/scene/spawn_pool.h"
#include "terms/zombie_part.h"

namespace Orvale {

class ZombieBase;

// The marker on a part that can be broken, or on a thing that is thrown. Nothing shows one yet: it only
// knows its wear, and goes back to its pool.
class WeakpointUI : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static constexpr float kForEver = std::numeric_limits<float>::max();

    void Init(float effectDur, float actualDur, ZombieBase* zombie, ZombiePart part, engine::SpawnPool& pool);
    void ShowWear(double damage, double maxHp);  // in three sections
    void Break() { Disappear(); }
    void Disappear();
    bool IsWhole() const { return _isActive; }

    int breakFrame = 1;
    float progress = 0;

private:
    engine::Ref<engine::SpawnPool> _pool;
    bool _isActive = false;
};

}  // namespace Orvale

#pragma once

#include "engine/core/referable.h"

namespace engine {
class SceneObject;
}

namespace Orvale {

// What damage numbers and health bars read of their target.
class IShowDmgTarget {
public:
    virtual bool BigTarget() const = 0;        // has the boss bar at the top of the screen
    virtual double OldCurTotalHP() const = 0;  // before the latest hit
    virtual double TotalHP() const = 0;
    virtual double CurTotalHP() const = 0;
    virtual engine::Ref<engine::SceneObject> ShowDmgTrans() const = 0;  // numbers rise here; may be absent
    virtual float ScaleRate() const = 0;  // of the boss bar, in extreme missions

protected:
    ~IShowDmgTarget() = default;
};

}  // namespace Orvale

#pragma once

#include "engine/core/referable.h"

namespace engine {
class SceneObject;
}

namespace Orvale {

// Anything that can be hit and shows its health: an enemy, his gear, or something that he throws. Damage
// numbers and health bars get their values from here.
class IShowDmgTarget {
public:
    virtual bool BigTarget() const = 0;  // whether the target uses the boss bar at the top of the screen
    virtual double OldCurTotalHP() const = 0;  // the health before the latest hit
    virtual double TotalHP() const = 0;        // the full health
    virtual double CurTotalHP() const = 0;
    // The object from which damage numbers rise. It may be absent.
    virtual engine::Ref<engine::SceneObject> ShowDmgTrans() const = 0;
    // A factor for the width of the boss bar. Only the tower uses this factor.
    virtual float ScaleRate() const = 0;

protected:
    ~IShowDmgTarget() = default;
};

}  // namespace Orvale

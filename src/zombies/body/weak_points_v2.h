#pragma once

#include "engine/scene/component.h"
#include "terms/zombie_part.h"

namespace Orvale {

// The places at which a boss can be staggered. No enemy has any yet.
class WeakPointsV2 : public engine::Component {
    DESCRIBED(engine::Component)
public:
    virtual ZombiePart GetWeakPart() const = 0;
    virtual void RecordDmg(ZombiePart part, double dmg) = 0;
    virtual void RecordAoeDmg(double dmg) = 0;
    virtual void UpdatePosition() = 0;
    virtual void Deactive(bool playBreak) = 0;
};

}  // namespace Orvale

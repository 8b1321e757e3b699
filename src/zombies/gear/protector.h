#pragma once

#include "engine/scene/component.h"
#include "terms/zombie_part.h"

namespace Orvale {

// A boss's armour, which takes hits in his place until it breaks. No enemy has one yet.
class Protector : public engine::Component {
    DESCRIBED(engine::Component)
public:
    virtual double Take(double damage, ZombiePart part, bool byAoe) = 0;  // what goes through
    virtual void SetMaxArmor(double armor) = 0;
    virtual void Update(float seconds) = 0;
};

}  // namespace Orvale

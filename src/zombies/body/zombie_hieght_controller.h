#pragma once

#include "engine/core/tween.h"
#include "engine/scene/scene_object.h"

namespace Orvale {

// Lifts an enemy to the height of the zone that it stands in, and lets it down again.
class ZombieHieghtController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void ObjEnter(float heightPlus) { MoveTo(heightPlus); }
    void ObjStay(float heightPlus);
    void ObjExit() { MoveTo(0); }

private:
    void MoveTo(float height);

    engine::Tween tweener;
};

}  // namespace Orvale

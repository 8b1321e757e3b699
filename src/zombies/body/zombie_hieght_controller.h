#pragma once

#include "engine/core/tween.h"
#include "engine/scene/scene_object.h"

namespace engine {
class NavigationAgent;
}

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
    engine::Ref<engine::NavigationAgent> Agent() const;  // that walks him

    engine::Tween tweener;
};

}  // namespace Orvale

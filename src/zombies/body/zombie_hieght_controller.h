#pragma once

#include "engine/core/tween.h"
#include "engine/scene/scene_object.h"

namespace engine {
class NavigationAgent;
}

namespace Orvale {

// Lifts an enemy while he is in a raised zone of the map (MapHieghtController), and lets him down when he
// leaves it. The zone calls the three functions with its height in metres. Only the test scene Yard has such
// a zone.
class ZombieHieghtController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void ObjEnter(float heightPlus) { MoveTo(heightPlus); }
    void ObjStay(float heightPlus);
    void ObjExit() { MoveTo(0); }

private:
    void MoveTo(float height);
    engine::Ref<engine::NavigationAgent> Agent() const;  // absent while his agent is switched off

    engine::Tween tweener;
};

}  // namespace Orvale

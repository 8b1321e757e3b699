#pragma once

#include "engine/scene/scene_object.h"

namespace Orvale {

// A glass tank that an enemy breaks out of. No place has one yet.
class ObjTube : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Broken(const engine::SceneObject& /*from*/, float /*force*/) { Object().SetActive(false); }
};

}  // namespace Orvale

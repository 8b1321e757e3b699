#pragma once

#include <vector>

#include "engine/scene/scene_object.h"

namespace Orvale {

// Eyes that glow red while their owner is spurred on.
class Eyes : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void ShowRedEyes();
    void HideRedEyes();

private:
    std::vector<engine::Ref<engine::SceneObject>> Eye, RedEye;
};

}  // namespace Orvale

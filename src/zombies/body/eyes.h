#pragma once

#include <vector>

#include "engine/scene/scene_object.h"

namespace Orvale {

// Eyes that glow red while another enemy's loudspeaker makes their owner run faster.
class Eyes : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void ShowRedEyes();
    void HideRedEyes();

private:
    std::vector<engine::Ref<engine::SceneObject>> Eye, RedEye;  // the eyes, and the glow of each
};

}  // namespace Orvale

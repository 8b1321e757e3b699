#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// A component at the top of a timeline's scene. In spite of its name it creates nothing: it mutes all sounds
// of the scene if the player has switched music off.
class ZUR_CutSceneCreator : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnCreate() override;
};

}  // namespace Orvale

#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// The top of a timeline's scene. What sounds below it follows the player's switch for music.
class ZUR_CutSceneCreator : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnCreate() override;
};

}  // namespace Orvale

#pragma once

#include "engine/scene/component.h"
#include "player/player_controller.h"

namespace Orvale {

// Ties the touches of a battle scene to its player. The drag itself is the HUD's.
class InputManager : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetPlayer(PlayerController& next);
    void ResetIdFinger() { SecondPoint = {}; }

    engine::Ref<engine::SceneObject> player;
    engine::Ref<PlayerController> playerController;
    SmoothType smoothType = SmoothType::SMOOTH_TYPE_NORMAL;
    float dpi = 0;
    engine::Vec3 FirstPoint, SecondPoint;

private:
    void OnSceneStart() override;
};

}  // namespace Orvale

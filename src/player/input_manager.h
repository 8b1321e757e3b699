#pragma once

#include "engine/scene/component.h"
#include "player/player_controller.h"

namespace Orvale {

// Knows the player of a battle scene and how drags should turn his view. The HUD reads the touches
// themselves: main_ui_event_looking.cpp.
class InputManager : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetPlayer(PlayerController& next);
    void ResetIdFinger() { SecondPoint = {}; }  // has no effect, because nothing reads this field

    engine::Ref<engine::SceneObject> player;
    engine::Ref<PlayerController> playerController;
    SmoothType smoothType = SmoothType::SMOOTH_TYPE_NORMAL;  // the HUD ignores this, and never smooths drags
    float dpi = 0;                                           // the screen's dots per inch
    engine::Vec3 FirstPoint, SecondPoint;                    // nothing reads these

private:
    void OnSceneStart() override;
};

}  // namespace Orvale

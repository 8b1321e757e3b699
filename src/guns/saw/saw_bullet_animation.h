#pragma once

#include "engine/core/tween.h"
#include "engine/scene/component.h"

namespace engine {
class SoundSource;
}

namespace Orvale {

// The blade that lies on the chain-saw gun while it can fire.
class SawBulletAnimation : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Appear();                // the gun can fire
    void Disappear();             // at once, for example because the blade has just been fired
    void Reload();                // the gun must reload: the blade disappears after a moment
    void HoldSound(bool isHeld);  // the game is paused, or goes on

private:
    void OnSceneStart() override { Disappear(); }

    engine::Ref<engine::SceneObject> blade;
    engine::Ref<engine::SoundSource> spinning;
    engine::Tween rising;  // also the pause before the blade disappears
};

}  // namespace Orvale

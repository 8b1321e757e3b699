#pragma once

#include <functional>

#include "engine/animation/curve.h"
#include "engine/scene/component.h"

namespace engine {
class Solids;
class Sprite;
}  // namespace engine

namespace Orvale {

// In the Outbreak event with tokens, some enemies carry this object over their heads for some seconds. If the
// player kills such an enemy in time, he gets more tokens for the whole battle. The object is called hidden,
// but it is visible. It fades before it disappears.
class EventShortTimeHiddenObject : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Shows the object over `target` for `lifeTime` seconds. After `warningTime` seconds it begins to fade.
    // `onDispose` is called when the object is hidden again.
    void Init(engine::SceneObject& target, float lifeTime, float warningTime,
              std::function<void()> onDispose);
    void Dispose();  // hides the object until the next Init

private:
    void OnCreate() override { SetAlpha(0); }
    void OnLateFrame() override;
    void SetAlpha(float alpha);

    float _rotateSpeed = 90;                      // degrees in a second
    engine::Ref<engine::Solids> _renderer;        // the object itself, in 3D
    engine::Ref<engine::Sprite> _spriteRenderer;  // the object's light: a flat picture that faces the player
    engine::Curve _alphaCurve = engine::Curve::Linear(1, 0);  // how the object fades

    engine::Ref<engine::SceneObject> _target;  // the head of the enemy that carries the object
    float _lifeTime = 0, _warningTime = 0;     // seconds, as in Init
    float _timer = 0;                          // seconds since Init
    std::function<void()> _onDispose;          // empty while the object is hidden
};

}  // namespace Orvale

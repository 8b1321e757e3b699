#pragma once

#include <functional>

#include "engine/animation/curve.h"
#include "engine/scene/component.h"

namespace engine {
class Solids;
class Sprite;
}  // namespace engine

namespace Orvale {

// What an enemy of the token event carries over his head for a while. It fades before it goes.
class EventShortTimeHiddenObject : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(engine::SceneObject& target, float lifeTime, float warningTime,
              std::function<void()> onDispose);
    void Dispose();

private:
    void OnCreate() override { SetAlpha(0); }
    void OnLateFrame() override;
    void SetAlpha(float alpha);

    float _rotateSpeed = 90;  // degrees in a second
    engine::Ref<engine::Solids> _renderer;
    engine::Ref<engine::Sprite> _spriteRenderer;
    engine::Curve _alphaCurve = engine::Curve::Linear(1, 0);

    engine::Ref<engine::SceneObject> _target;  // the enemy that carries it; none until the next one does
    float _lifeTime = 0, _warningTime = 0, _timer = 0;
    std::function<void()> _onDispose;
};

}  // namespace Orvale

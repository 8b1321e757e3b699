#pragma once

#include "engine/core/tween.h"
#include "engine/scene/component.h"

namespace Orvale {

class FastCollider;

// The mark on a body part that a gun has locked on to.
class AutoTargetCrosshair : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetTarget(const engine::Ref<FastCollider>& target, int rank);  // only while it is free
    void DisableTarget(const engine::Ref<FastCollider>& target);        // only when that is its own
    void UpdateTargetPosition();
    void Visible();  // hides it; it keeps its target
    bool isFree() const;

protected:
    engine::Ref<FastCollider> myTarget;

private:
    void OnFrame() override;

    engine::Ref<engine::SceneObject> crosshair;
    engine::Tween tweener1;
    int zOrder = 0;
};

}  // namespace Orvale

#pragma once

#include "engine/core/tween.h"
#include "engine/scene/component.h"

namespace Orvale {

class FastCollider;

// A mark on the screen that follows a body part of an enemy. It shows the player which target his gun has
// locked on to. A mark without a target is free and can be used again.
class AutoTargetCrosshair : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Does nothing if the mark has a target already. If marks overlap, their ranks decide which one is in
    // front.
    void SetTarget(const engine::Ref<FastCollider>& target, int rank);
    void DisableTarget(const engine::Ref<FastCollider>& target);  // frees the mark if it has this target
    void UpdateTargetPosition();  // moves the mark to its target; to be called in each frame
    // Despite its name, this hides the mark. A mark that has a target appears again in the next frame.
    void Visible();
    bool isFree() const;

protected:
    engine::Ref<FastCollider> myTarget;  // the body part

private:
    void OnFrame() override;

    engine::Ref<engine::SceneObject> crosshair;
    engine::Tween tweener1;
    int zOrder = 0;  // the rank
};

}  // namespace Orvale

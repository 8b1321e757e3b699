#pragma once

#include "unused/tutorial/hints/introduction_overlay.h"

namespace engine {
class BoxCollider;
}

namespace Orvale {

// Introduces a thing of the world: the camera flies up to it, and back afterwards.
class SimpleTutorialNodeOB : public IntroductionOverlay {
    DESCRIBED(IntroductionOverlay)
public:
    void Init(engine::BoxCollider& collider, const std::vector<SimpleTutorial>& tutorial);

private:
    void OnLateFrame() override;
    void OnDisable() override;
    void TweenDone() override;
    void CompleteAllStep() override;
    engine::Vec3 TargetPoint() const;

    engine::Ref<engine::SceneObject> cameraMain;
    engine::Ref<engine::BoxCollider> targetCollider;
    engine::Vec3 localCamPosition;  // before the flight
    engine::Rotation camrotate;
    engine::Tween tweenRotate, tweenPos;
    bool followTarget = false;
};

}  // namespace Orvale

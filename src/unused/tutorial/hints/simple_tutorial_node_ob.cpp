/*
 * Flies the camera to a collider in the world, shows the pages there and flies back. Init starts
 * the flight, whose end calls TweenDone; from then on OnLateFrame keeps the camera turned to the
 * target until CompleteAllStep sends it home. OnDisable puts the camera back at once if a flight
 * is cut short.
 */
#include "unused/tutorial/hints/simple_tutorial_node_ob.h"

#include <algorithm>

#include "engine/physics/collider.h"
#include "engine/render/camera.h"

namespace Orvale {

using engine::Rotation, engine::Tween, engine::Vec3;

DESCRIBE(SimpleTutorialNodeOB)

namespace {
constexpr float kCameraFlightSeconds = 0.5f, kFarthestLook = 6;
}

Vec3 SimpleTutorialNodeOB::TargetPoint() const {
    return targetCollider->Position() + targetCollider->Centre();
}

void SimpleTutorialNodeOB::Init(engine::BoxCollider& collider, const std::vector<SimpleTutorial>& tutorial) {
    // Comes before the camera is read: it ends an introduction under way, whose OnDisable restores
    // the camera, so the place saved below is the one before any flight.
    if (!Begin(tutorial)) return;
    targetCollider = &collider;
    cameraMain = engine::Camera::Main()->Object();
    localCamPosition = cameraMain->LocalPosition();
    camrotate = cameraMain->LocalTurn();
    const Vec3 back = cameraMain->Position() - TargetPoint();
    // Ends a unit nearer, but at most 6 from the target: from 10 away it stops at 6, from 4 at 3,
    // from 0.5 at the point itself.
    const Vec3 near = TargetPoint() + back.Normalized() * std::clamp(back.Length() - 1, 0.0f, kFarthestLook);
    // Unscaled, because Begin has set the time scale to 0.
    tweenRotate = Tween::Turn(*cameraMain, Rotation::Look(-back), kCameraFlightSeconds).Unscaled();
    tweenPos = Tween::Move(*cameraMain, near, kCameraFlightSeconds).Unscaled().OnEnd([this] { TweenDone(); });
}

void SimpleTutorialNodeOB::TweenDone() {
    followTarget = true;
    IntroductionOverlay::TweenDone();
}

void SimpleTutorialNodeOB::OnLateFrame() {
    if (!cameraMain) return TutorialDone();
    if (followTarget && targetCollider && Distance(cameraMain->Position(), TargetPoint()) > 0.01f)
        cameraMain->LookAt(TargetPoint());
}

void SimpleTutorialNodeOB::CompleteAllStep() {
    cover->SetActive(false);
    followTarget = false;
    tweenRotate = Tween::TurnLocal(*cameraMain, camrotate, kCameraFlightSeconds).Unscaled();
    tweenPos = Tween::MoveLocal(*cameraMain, localCamPosition, kCameraFlightSeconds).Unscaled().OnEnd([this] {
        TutorialDone();
    });
}

void SimpleTutorialNodeOB::OnDisable() {
    IntroductionOverlay::OnDisable();
    tweenRotate.Kill();
    tweenPos.Kill();
    followTarget = false;
    if (const auto camera = std::exchange(cameraMain, nullptr)) {
        camera->SetLocalPosition(localCamPosition);
        camera->SetLocalTurn(camrotate);
    }
}

}  // namespace Orvale

#include "tutorial/hints/simple_tutorial_node.h"

#include <algorithm>

#include "engine/physics/collider.h"
#include "engine/render/camera.h"
#include "game/helpers/game_text.h"
#include "ui/parts/texts/tween_text_matrix.h"

namespace Orvale {

using engine::Rotation, engine::Tween, engine::Vec3;

DESCRIBE(SimpleTutorialNode, _tutorial)
DESCRIBE(IntroductionOverlay, arrow, lbText, tweenText, cover, covercollider, OnClick)
DESCRIBE(SimpleTutorialNodeOB)
DESCRIBE(SimpleTutorialNodeOBUI)

namespace {
constexpr float kEnemySpeedUnderPages = 0.0001f, kCameraFlightSeconds = 0.5f, kFarthestLook = 6;
}

int SimpleTutorialNode::TextOf(SimpleTutorial kind) {
    constexpr int dicTutorialText[] = {8309,  8310,  8311, 8312, 8308, 9000,  9001,  9002,
                                       9003,  10410, 9004, 9005, 0,    10412, 10414, 10415,
                                       10416, 9007,  9008, 9009, 9010, 10570};
    return dicTutorialText[engine::Index(kind)];
}

// ---- The pages

bool IntroductionOverlay::Begin(const std::vector<SimpleTutorial>& tutorial) {
    Object().SetActive(false);
    texts.clear();
    for (const SimpleTutorial kind : tutorial)
        if (const int text = SimpleTutorialNode::TextOf(kind)) texts.push_back(DUtil::GetString(text));
    if (texts.empty()) return false;
    curTextIndex = 0;
    covercollider->SetClick([this] { OnClick(); });
    Object().SetActive(true);
    SimpleTutorialNode::isShow = true;
    hold.SlowEnemies(kEnemySpeedUnderPages);
    hold.SetTimeScale(0);
    ShowPages(false);
    return true;
}

void IntroductionOverlay::ShowPages(bool shown) {
    cover->SetActive(shown);
    if (shown) ShowNext();
}

void IntroductionOverlay::ShowNext() {
    completeText = false;
    lbText->SetText(texts[curTextIndex]);
    tweenText->OnComplete = [this] { completeText = true; };
    tweenText->PlayEffText(true);
}

void IntroductionOverlay::OnClick() {
    if (!completeText) return tweenText->CompleteEff();
    ++curTextIndex < std::ssize(texts) ? ShowNext() : CompleteAllStep();
}

void IntroductionOverlay::OnDisable() {
    if (!std::exchange(texts, {}).empty()) SimpleTutorialNode::isShow = false;
    hold.Release();
}

void SimpleTutorialNodeOBUI::Init(const engine::Box& control, const std::vector<SimpleTutorial>& tutorial) {
    if (!Begin(tutorial)) return;
    ShowPages(true);
    engine::Canvas::LayoutNow();
    arrow->SetPosition(Vec3(control.AreaOnScreen().Centre()));
}

// ---- The camera's flight

Vec3 SimpleTutorialNodeOB::TargetPoint() const {
    return targetCollider->Position() + targetCollider->Centre();
}

void SimpleTutorialNodeOB::Init(engine::BoxCollider& collider, const std::vector<SimpleTutorial>& tutorial) {
    if (!Begin(tutorial)) return;
    targetCollider = &collider;
    cameraMain = engine::Camera::Main()->Object();
    localCamPosition = cameraMain->LocalPosition();
    camrotate = cameraMain->LocalTurn();
    const Vec3 back = cameraMain->Position() - TargetPoint();
    const Vec3 near = TargetPoint() + back.Normalized() * std::clamp(back.Length() - 1, 0.0f, kFarthestLook);
    tweenRotate = Tween::Turn(*cameraMain, Rotation::Look(-back), kCameraFlightSeconds).Unscaled();
    tweenPos = Tween::Move(*cameraMain, near, kCameraFlightSeconds).Unscaled().OnEnd([this] {
        followTarget = true;
        ShowPages(true);
    });
}

void SimpleTutorialNodeOB::OnLateFrame() {
    if (!cameraMain) return Object().SetActive(false);
    if (followTarget && targetCollider && Distance(cameraMain->Position(), TargetPoint()) > 0.01f)
        cameraMain->LookAt(TargetPoint());
}

void SimpleTutorialNodeOB::CompleteAllStep() {
    ShowPages(false);
    followTarget = false;
    tweenRotate = Tween::TurnLocal(*cameraMain, camrotate, kCameraFlightSeconds).Unscaled();
    tweenPos = Tween::MoveLocal(*cameraMain, localCamPosition, kCameraFlightSeconds).Unscaled().OnEnd([this] {
        Object().SetActive(false);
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

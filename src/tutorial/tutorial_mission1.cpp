#include "tutorial/tutorial_mission1.h"

#include <algorithm>

#include "engine/input/mouse_aim.h"
#include "engine/input/screen.h"
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "engine/render/camera.h"
#include "engine/ui/widgets.h"
#include "game/game_hub.h"
#include "game/helpers/d_define.h"
#include "player/player_controller.h"
#include "services/analytics/appsflyer_event_tracking.h"
#include "terms/d_layer.h"
#include "ui/guide/qz2_tutorial_node_ob.h"
#include "ui/host/older_gui_manager.h"
#include "ui/screens/hud/fire_btn_event.h"
#include "zombies/pool/zombie_pool_manager.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using engine::Input, engine::Routine, engine::Tween, engine::Vec2, engine::Vec3;

DESCRIBE(RightThumbTouch)
DESCRIBE(TutorialMission1, tutorAim, tutorFire, bottomRightPanel, rightThumbTouch, btnChangeGun, btnReload,
         btnAimDownSights, findZombie, swipe, imgFade, aimRegion, fireRegion, aim, waiting, OnFire)

namespace {

constexpr int kAimedStep = 6, kFiredStep = 7;
constexpr float kHintFade = 0.5f, kAimHintLingers = 1.5f, kSearchesAlone = 4;  // seconds
constexpr float kUndimSeconds = 0.3f, kThumbSeconds = 0.6f;
constexpr float kPressNeededFor = 3, kFireButtonDeadFor = 0.6f;  // real seconds
constexpr float kDimming = 0.37f;                                // 1 is black
constexpr float kSightRange = 100;                               // metres
constexpr float kThumbTilt = 20;                                 // degrees

engine::PerRun<bool> isFirstLessonRunning;

bool IsPointerLowerLeft() {
    const auto at = Input::LastPointerPosition();
    return at && at->x < engine::Screen::Size().x / 2 && at->y < engine::Screen::Size().y / 2;
}

bool IsZombieInSight() {
    const engine::SceneObject& eye = GameHub::instance()->player->mainCamera->Object();
    const auto hits = engine::Physics::RaycastAll(eye.Position(), eye.Forward(), kSightRange,
                                                  engine::LayerMask::Of(DLayer::Zombie));
    return std::ranges::any_of(
        hits, [](const auto& hit) { return hit.collider->Object().Tag() == DDefine::ZombieTag; });
}

}  // namespace

void RightThumbTouch::PlayAnim() {
    const auto tilt = [this, angles = Object().LocalAngles()](float part) {
        Object().SetLocalAngles({kThumbTilt * (2 * part - 1), angles.y, angles.z});
    };
    t.Kill();
    t = Tween::Run(*this, kThumbSeconds, tilt)
            .Ease(engine::Ease::Linear)
            .Loops(-1, Tween::Loop::BackAndForth)
            .Unscaled();
}

bool TutorialMission1::IsRunning() { return isFirstLessonRunning; }

void TutorialMission1::OnDisable() {
    BattleLesson::OnDisable();
    isFirstLessonRunning = false;
}

void TutorialMission1::RunTutorial() {
    if (!IsDueAfter(0)) return Object().SetActive(false);
    isFirstLessonRunning = true;
    beganAt = engine::Time::UnscaledNow();
    fireRegion->Get<FireBtnEvent>()->pressed.Add(this, &TutorialMission1::OnFire);
    for (const auto& button : {btnChangeGun, btnReload, btnAimDownSights}) button->SetActive(false);
    bottomRightPanel->SetActive(false);
    StartRoutine(Stages());
}

Routine<> TutorialMission1::Stages() {
    co_await engine::Seconds(1);
    co_await TeachAiming();
    co_await WaitZombie();
    co_await TeachFiring();
    co_await engine::RealSeconds(kHintFade);
    Object().SetActive(false);
}

// Nothing is to be dragged. The hole lies around the crosshair and the first enemy, who may have left it.
void TutorialMission1::AimWithMouse() {
    constexpr float kAround = 0.11f;  // of the screen's height
    const Vec2 screen = engine::Screen::Size();
    Vec3 low{screen / 2}, high = low;
    if (const auto there = ZombiePoolManager::Instance()->ZombiesActive(); !there.empty())
        for (const Vec3 end : {there.front()->HeadPosition(), there.front()->Position()}) {
            const Vec3 at = GameHub::instance()->player->mainCamera->ToScreen(end);
            if (at.z < 0 || !engine::Rect::Between({}, screen).Contains(at.XY())) continue;
            low = Min(low, at), high = Max(high, at);
        }
    const Vec2 around{kAround * screen.y, kAround * screen.y}, part{1 / screen.x, 1 / screen.y};
    aimRegion->SetAnchor({(low.XY() - around) * part, (high.XY() + around) * part});
    swipe->SetActive(false);
    tutorAim->Object().GetBelow<QZ2TutorialNodeOB>(true)->RectHand->Object().SetActive(false);
}

// The hole lies over the area that aims, so the touch that ends the hint already turns the view.
Routine<> TutorialMission1::TeachAiming() {
    if (engine::MouseAim::IsOn()) AimWithMouse();
    ShowHint(*tutorAim, *aimRegion, {27910, 27915});
    co_await engine::Until([this] {
        if (waiting || GuiManager::instance()->IsMessageBoxShowing()) return false;
        if (engine::MouseAim::IsOn()) return !Input::Touches().empty();  // it moves
        // A finger that is down since before counts later. One that is lifted may have closed a message.
        const bool isLater = engine::Time::UnscaledNow() > beganAt + kPressNeededFor;
        const auto counts = [=](const auto& touch) { return touch.Began() || (isLater && !touch.Ended()); };
        return std::ranges::any_of(Input::Touches(), counts) && IsPointerLowerLeft();
    });
    tutorAim->SetBlocksTouches(false);
    hintFade = engine::Sequence(*this)
                   .Append(tutorAim->FadeTo(0.5f, kHintFade))
                   .AppendWait(kAimHintLingers)
                   .Append(tutorAim->FadeTo(0, kHintFade))
                   .AppendCall([this] { tutorAim->SetActive(false); })
                   .Play(true);
    FadeOut(false);
    AppsflyerEventTracking::TrackEventFinishMainTutorial(kAimedStep);
}

Routine<> TutorialMission1::WaitZombie() {
    const float losesHimAt = engine::Time::Now() + kSearchesAlone;
    co_await engine::Seconds(aim);
    do {
        co_await engine::Seconds(0.1f);
        findZombie->SetActive(engine::Time::Now() > losesHimAt);
    } while (!IsZombieInSight());
    findZombie->SetActive(false);
}

Routine<> TutorialMission1::TeachFiring() {
    bottomRightPanel->SetActive(true);
    bottomRightPanel->SetBlocksTouches(false);
    Tween::Wait(*bottomRightPanel, kFireButtonDeadFor).Unscaled().OnEnd([panel = bottomRightPanel] {
        panel->SetBlocksTouches(true);
    });
    ShowHint(*tutorFire, *fireRegion, {27911, 27916});
    rightThumbTouch->PlayAnim();
    co_await WaitFire();
    hintFade.Kill();
    tutorFire->SetBlocksTouches(false);
    tutorFire->FadeTo(0, kHintFade).Unscaled();
    FadeOut(true);
    AppsflyerEventTracking::TrackEventFinishMainTutorial(kFiredStep);
}

Routine<> TutorialMission1::WaitFire() {
    co_await engine::Until([this] { return fired; });
}

void TutorialMission1::ShowHint(engine::CanvasGroup& hint, engine::Box& region, Tip tip) {
    hintFade.Complete();
    PointAt(region.Object(), hint.Object(), tip);
    waiting = true;
    hintFade = hint.FadeTo(1, kHintFade).Unscaled().OnEnd([this, &hint] {
        hint.SetBlocksTouches(true);
        waiting = false;
    });
    imgFade->SetHole(&region);
    FadeIn();
}

void TutorialMission1::FadeIn() {
    Tween::KillAllOf(*imgFade);
    imgFade->FadeTo(kDimming, kHintFade).Unscaled();
    timeFade.Kill();
    timeFade = Tween::Run(*this, kHintFade, [this](float part) { hold.SetTimeScale(1 - part); }).Unscaled();
    hold.LockCamera();
}

void TutorialMission1::FadeOut(bool forceResetTimeScale) {
    pointedAt = nullptr;
    Tween::KillAllOf(*imgFade);
    imgFade->FadeTo(0, kUndimSeconds).Unscaled();
    timeFade.Kill();
    hold.FreeCamera();
    if (forceResetTimeScale) return hold.ResumeTime();
    timeFade = Tween::Run(*this, kHintFade, [this](float part) { hold.SetTimeScale(part); })
                   .Unscaled()
                   .OnEnd([this] { hold.ResumeTime(); });
}

}  // namespace Orvale

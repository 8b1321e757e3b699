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

constexpr int kAimedStep = 6, kFiredStep = 7;  // numbers of the lesson's steps in the reports for analytics
constexpr float kHintFade = 0.5f, kAimHintLingers = 1.5f;  // seconds
// After so many seconds without an enemy in view, a text tells the player to look for one.
constexpr float kSearchesAlone = 4;
// How long the dark cover needs to disappear, and how long the hand tilts from one side to the other.
constexpr float kUndimSeconds = 0.3f, kThumbSeconds = 0.6f;
// For so many seconds from the beginning of the lesson, only a new touch ends the first hint. Later, a finger
// that was already down is enough.
constexpr float kNewTouchNeededFor = 3;
// For so many seconds after the fire button has appeared, it takes no touches, so that no stray touch skips
// the second hint.
constexpr float kFireButtonDeadFor = 0.6f;
constexpr float kDimming = 0.37f;   // 1 is black
constexpr float kSightRange = 100;  // metres within which an enemy counts as in view
constexpr float kThumbTilt = 20;    // how far the picture of the hand tilts to each side, in degrees

engine::PerRun<bool> isFirstLessonRunning;

// The first hint shows the player how to drag in the lower left quarter of the screen. Touches elsewhere
// don't end the hint.
bool IsPointerLowerLeft() {
    const auto at = Input::LastPointerPosition();
    return at && at->x < engine::Screen::Size().x / 2 && at->y < engine::Screen::Size().y / 2;
}

// The ray meets only enemies, so an enemy behind a wall also counts as in view.
bool IsZombieInMiddleOfView() {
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
    tilting.Kill();
    tilting = Tween::Run(*this, kThumbSeconds, tilt)
                  .Ease(engine::Ease::Linear)
                  .Loops(Tween::kEndless, Tween::Loop::BackAndForth)
                  .Unscaled();  // also while the game's time stands still
}

bool TutorialMission1::IsRunning() { return isFirstLessonRunning; }

void TutorialMission1::OnDisable() {
    BattleLesson::OnDisable();
    isFirstLessonRunning = false;
}

void TutorialMission1::RunTutorial() {
    if (!IsDueAfter(/*missionsWon=*/0)) return Object().SetActive(false);
    isFirstLessonRunning = true;
    beganAt = engine::Time::UnscaledNow();
    fireRegion->Get<FireBtnEvent>()->pressed.Add(this, &TutorialMission1::OnFire);
    for (const auto& button : {btnChangeGun, btnReload, btnAimDownSights}) button->SetActive(false);
    bottomRightPanel->SetActive(false);
    StartRoutine(Stages());
}

Routine<> TutorialMission1::Stages() {
    co_await engine::Seconds(1);  // shows the battle for a moment before the first hint
    co_await TeachAiming();
    co_await WaitZombie();
    co_await TeachFiring();
    co_await engine::RealSeconds(kHintFade);  // until the second hint has faded out
    Object().SetActive(false);
}

// With a mouse the player doesn't drag, so the hint has no swipe and no hand. The bright hole in the dark
// screen then lies around the crosshair. If the first enemy is in view, the hole is large enough for both.
void TutorialMission1::AimWithMouse() {
    constexpr float kMargin = 0.11f;  // around crosshair and enemy, as a part of the screen's height
    const Vec2 screen = engine::Screen::Size();
    Vec3 low{screen / 2}, high = low;  // opposite corners of the hole, in pixels; it begins at the crosshair
    const auto enemies = ZombiePoolManager::Instance()->ZombiesActive();
    if (!enemies.empty())
        for (const Vec3 headOrFeet : {enemies.front()->HeadPosition(), enemies.front()->Position()}) {
            const Vec3 place = GameHub::instance()->player->mainCamera->ToScreen(headOrFeet);
            const bool isBehindCamera = place.z < 0;
            if (isBehindCamera || !engine::Rect::Between({}, screen).Contains(place.XY())) continue;
            low = Min(low, place);
            high = Max(high, place);
        }
    const Vec2 margin{kMargin * screen.y, kMargin * screen.y};
    const Vec2 partOfScreen{1 / screen.x, 1 / screen.y};  // the part of the screen that one pixel takes
    aimRegion->SetAnchor({(low.XY() - margin) * partOfScreen, (high.XY() + margin) * partOfScreen});
    swipe->SetActive(false);
    tutorAim->Object()
        .GetBelow<QZ2TutorialNodeOB>(/*withInactive=*/true)
        ->RectHand->Object()
        .SetActive(false);
}

// The hole in the dark screen lies over the area with which the player turns the view. So the touch that ends
// the hint already turns the view.
Routine<> TutorialMission1::TeachAiming() {
    if (engine::MouseAim::IsOn()) AimWithMouse();
    constexpr Tip kAimTip{.finger = 27910, .mouse = 27915};
    ShowHint(*tutorAim, *aimRegion, kAimTip);
    co_await engine::Until([this] {
        if (waiting || GuiManager::instance()->IsMessageBoxShowing()) return false;
        // The mouse counts as a finger that is down as long as it moves the view.
        if (engine::MouseAim::IsOn()) return !Input::Touches().empty();
        // A finger that is lifted in this frame never counts, because it may have closed a message.
        const bool mayBeOldTouch = engine::Time::UnscaledNow() > beganAt + kNewTouchNeededFor;
        const auto counts = [=](const auto& touch) {
            return touch.Began() || (mayBeOldTouch && !touch.Ended());
        };
        return std::ranges::any_of(Input::Touches(), counts) && IsPointerLowerLeft();
    });
    tutorAim->SetBlocksTouches(false);
    // The hint stays half visible for a moment, and then disappears.
    hintFade = engine::Sequence(*this)
                   .Append(tutorAim->FadeTo(0.5f, kHintFade))
                   .AppendWait(kAimHintLingers)
                   .Append(tutorAim->FadeTo(0, kHintFade))
                   .AppendCall([this] { tutorAim->SetActive(false); })
                   .Play(/*unscaled=*/true);
    FadeOut(/*forceResetTimeScale=*/false);
    AppsflyerEventTracking::TrackEventFinishMainTutorial(kAimedStep);
}

Routine<> TutorialMission1::WaitZombie() {
    const float helpAt = engine::Time::Now() + kSearchesAlone;
    co_await engine::Seconds(aim);  // the player can look around
    do {
        co_await engine::Seconds(0.1f);
        findZombie->SetActive(engine::Time::Now() > helpAt);
    } while (!IsZombieInMiddleOfView());
    findZombie->SetActive(false);
}

Routine<> TutorialMission1::TeachFiring() {
    bottomRightPanel->SetActive(true);
    bottomRightPanel->SetBlocksTouches(false);
    Tween::Wait(*bottomRightPanel, kFireButtonDeadFor).Unscaled().OnEnd([panel = bottomRightPanel] {
        panel->SetBlocksTouches(true);
    });
    constexpr Tip kFireTip{.finger = 27911, .mouse = 27916};
    ShowHint(*tutorFire, *fireRegion, kFireTip);
    rightThumbTouch->PlayAnim();
    co_await WaitFire();
    hintFade.Kill();
    tutorFire->SetBlocksTouches(false);
    tutorFire->FadeTo(0, kHintFade).Unscaled();
    FadeOut(/*forceResetTimeScale=*/true);
    AppsflyerEventTracking::TrackEventFinishMainTutorial(kFiredStep);
}

Routine<> TutorialMission1::WaitFire() {
    co_await engine::Until([this] { return fired; });
}

void TutorialMission1::ShowHint(engine::CanvasGroup& hint, engine::Box& region, Tip tip) {
    hintFade.Complete();  // the previous hint may still be fading out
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

#pragma once

#include "engine/core/tween.h"
#include "tutorial/battle_lesson.h"

namespace engine {
class Box;
class CanvasGroup;
class CutOut;
}  // namespace engine

namespace Orvale {

// A picture of a hand that presses again and again.
class RightThumbTouch : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void PlayAnim();

private:
    engine::Tween t;
};

// The lesson in the first battle: to aim, and to fire once an enemy is in the middle of the view. Reloading,
// changing guns and the sights stay hidden for the whole battle.
class TutorialMission1 : public BattleLesson {
    DESCRIBED(BattleLesson)
public:
    static bool IsRunning();
    void OnFire() { fired = true; }

private:
    void OnDisable() override;
    void RunTutorial() override;
    engine::Routine<> Stages();
    engine::Routine<> TeachAiming();
    void AimWithMouse();
    engine::Routine<> WaitZombie();
    engine::Routine<> TeachFiring();
    engine::Routine<> WaitFire();
    void ShowHint(engine::CanvasGroup& hint, engine::Box& region, Tip tip);
    void FadeIn();
    void FadeOut(bool forceResetTimeScale);

    engine::Ref<engine::CanvasGroup> tutorAim, tutorFire, bottomRightPanel;
    engine::Ref<RightThumbTouch> rightThumbTouch;
    engine::Ref<engine::SceneObject> btnChangeGun, btnReload, btnAimDownSights, findZombie, swipe;
    engine::Ref<engine::CutOut> imgFade;
    engine::Ref<engine::Box> aimRegion, fireRegion;
    float aim = 1.5f;  // seconds in which he may look around before the second hint

    bool waiting = true;  // for the hint to be seen in full
    bool fired = false;
    float beganAt = 0;
    engine::Tween hintFade, timeFade;
};

}  // namespace Orvale

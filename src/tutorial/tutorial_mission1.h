#pragma once

#include "engine/core/tween.h"
#include "tutorial/battle_lesson.h"

namespace engine {
class Box;
class CanvasGroup;
class CutOut;
}  // namespace engine

namespace Orvale {

// A picture of a hand that tilts to and fro, as if it pressed the control below it again and again.
class RightThumbTouch : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void PlayAnim();

private:
    engine::Tween tilting;
};

// The lesson in a new player's first battle. It has four stages:
//
// 1. A hint shows how to turn the view. Time stands still until the player does it.
// 2. The player looks for an enemy.
// 3. When an enemy is in the middle of the view, a second hint shows how to fire. Time stands still again.
// 4. The player fires, and the lesson ends.
//
// The buttons for reloading, changing guns and aiming down the sights stay hidden for the whole battle.
class TutorialMission1 : public BattleLesson {
    DESCRIBED(BattleLesson)
public:
    static bool IsRunning();
    void OnFire() { fired = true; }  // the fire button calls this when it is pressed

private:
    void OnDisable() override;
    void RunTutorial() override;
    // Stages runs the four stages one after another. Each of the next functions is a stage, except for
    // AimWithMouse: it adapts the first hint for players with a mouse.
    engine::Routine<> Stages();
    engine::Routine<> TeachAiming();
    void AimWithMouse();
    engine::Routine<> WaitZombie();
    engine::Routine<> TeachFiring();
    engine::Routine<> WaitFire();
    // Shows `hint`, and leaves `region` free when the rest of the screen gets dark.
    void ShowHint(engine::CanvasGroup& hint, engine::Box& region, Tip tip);
    void FadeIn();  // makes the screen dark, slows time down until it stands still, and locks the camera
    // Undoes FadeIn. With `forceResetTimeScale`, time goes on at once, otherwise little by little.
    void FadeOut(bool forceResetTimeScale);

    // The first and the second hint, and the panel with the fire button and the buttons beside it.
    engine::Ref<engine::CanvasGroup> tutorAim, tutorFire, bottomRightPanel;
    engine::Ref<RightThumbTouch> rightThumbTouch;  // the hand in the second hint
    engine::Ref<engine::SceneObject> btnChangeGun, btnReload, btnAimDownSights;
    engine::Ref<engine::SceneObject> findZombie;  // the text that tells the player to look for an enemy
    engine::Ref<engine::SceneObject> swipe;       // the picture of a drag in the first hint
    engine::Ref<engine::CutOut> imgFade;          // makes the screen dark, except for a hole
    engine::Ref<engine::Box> aimRegion;           // the area that stays bright during the first hint
    engine::Ref<engine::Box> fireRegion;          // the fire button
    // How many seconds the player can look around before an enemy in view brings the second hint.
    float aim = 1.5f;

    bool waiting = true;  // true while a hint fades in; touches don't count then
    bool fired = false;   // whether the player has pressed the fire button
    float beganAt = 0;    // when the lesson began, in seconds of real time
    engine::Tween hintFade, timeFade;
};

}  // namespace Orvale

#pragma once

#include "tutorial/battle_lesson.h"

namespace engine {
class Button;
}

namespace Orvale {

class FireBtnEvent;

// The lesson in a new player's second battle. A first hint shows how to change guns, and a second one how to
// aim down the sights. Time stands still during a hint, until the player has done what it says. The lesson
// ends when the player has left the sights again.
class TutorialMission2 : public BattleLesson {
    DESCRIBED(BattleLesson)
public:
    static bool IsRunning();  // whether the lesson has shown its first hint, and has not ended
    // The last stage that the lesson has reached since the game was started, as a number of SecondLessonStage
    // (in the source file).
    static int CurStep();
    // Whether the fire button ignores the player, because he should change guns or use the sights first.
    static bool HoldsFire();

    void OnTouchChangeGun() { changedGun = true; }
    void OnTouchAimDownSight() { aimSightDown = true; }

private:
    void OnFrame() override;
    void OnDisable() override;
    void RunTutorial() override;
    engine::Routine<> Stages();
    engine::Routine<> WaitFire();               // waits a little and shows the first hint; no shot is needed
    engine::Routine<> WaitChangeGun();          // until the player has changed guns
    engine::Routine<> WaitShowAimDownSight();   // waits for a quiet moment and shows the second hint
    engine::Routine<> WaitTouchAimDownSight();  // until the player has aimed down the sights
    // Releases the fire button, and waits until the gun is idle and the battle isn't paused.
    engine::Routine<> WaitForIdleGun();
    // `fade` makes the screen dark, except for a hole over `button`.
    void ShowHint(engine::Button& button, engine::SceneObject& hint, engine::SceneObject& fade, Tip tip);
    // Also reports to analytics that the player has finished `step`.
    void HideHint(engine::SceneObject& hint, engine::SceneObject& fade, int step);

    // Each of the two hints has a spotlight with a text ("tutor"), and a dark cover ("fade").
    engine::Ref<engine::SceneObject> tutorChangeGun, fadeChangeGun, tutorAimDownSights, fadeAimDownSights;
    engine::Ref<engine::Button> btnChangeGun, btnAimDownSights;
    engine::Ref<FireBtnEvent> fireBtnEvent;

    bool changedGun = false, aimSightDown = false;  // whether the player has pressed these buttons
    // Seconds since the player has left the sights. "Ads" stands for "aims down the sights".
    float countTimeBreakAds = 0;
};

}  // namespace Orvale

#pragma once

#include "tutorial/battle_lesson.h"

namespace engine {
class Button;
}

namespace Orvale {

class FireBtnEvent;

// The lesson in the second battle: to change guns, and later to aim down the sights. It runs on until the
// player has left the sights again.
class TutorialMission2 : public BattleLesson {
    DESCRIBED(BattleLesson)
public:
    static bool IsRunning();  // from its first hint on
    static int CurStep();     // the last stage that was finished in this run of the game, from 1 to 4
    static bool HoldsFire();  // it wants something else to be done first

    void OnTouchChangeGun() { changedGun = true; }
    void OnTouchAimDownSight() { aimSightDown = true; }

private:
    void OnFrame() override;
    void OnDisable() override;
    void RunTutorial() override;
    engine::Routine<> Stages();
    engine::Routine<> WaitFire();
    engine::Routine<> WaitChangeGun();
    engine::Routine<> WaitShowAimDownSight();
    engine::Routine<> WaitTouchAimDownSight();
    engine::Routine<> WaitForIdleGun();
    void ShowHint(engine::Button& button, engine::SceneObject& hint, engine::SceneObject& fade, Tip tip);
    void HideHint(engine::SceneObject& hint, engine::SceneObject& fade, int step);

    engine::Ref<engine::SceneObject> tutorChangeGun, fadeChangeGun, tutorAimDownSights, fadeAimDownSights;
    engine::Ref<engine::Button> btnChangeGun, btnAimDownSights;
    engine::Ref<FireBtnEvent> fireBtnEvent;

    bool changedGun = false, aimSightDown = false;
    float countTimeBreakAds = 0;
};

}  // namespace Orvale

#pragma once

#include "engine/scene/component.h"
#include "tutorial/battle_hold.h"

namespace Orvale {

// A lesson for new players in a battle. The lesson is part of the HUD, and begins with the battle. To end the
// lesson, switch off its object: its BattleHold then lets the battle go on as usual. The end of the battle
// also ends the lesson.
class BattleLesson : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Whether a lesson waits until the player uses this control. The control and its key then work although
    // the game's time stands still.
    static bool AnyPointsAt(const engine::SceneObject& control);

protected:
    // Whether the player has won exactly this many missions of the campaign. Always false in the Outbreak, an
    // event with a campaign of its own.
    static bool IsDueAfter(int missionsWon);
    // Called when each battle has begun. If the lesson isn't due (IsDueAfter), it must switch itself off.
    virtual void RunTutorial() = 0;

    // The ids of two texts: one for players with a touchscreen, and one for those who aim with the mouse.
    struct Tip {
        int finger, mouse;
    };
    // Shows `hint`, and lays the spotlight of this hint on `control`.
    void PointAt(engine::SceneObject& control, engine::SceneObject& hint, Tip tip);
    void OnCreate() override;
    void OnFrame() override;
    void OnDisable() override;

    BattleHold hold;
    engine::Ref<engine::SceneObject> pointedAt;  // the control that the player should use now, if any

private:
    engine::Routine<> WaitBattleStart();
};

}  // namespace Orvale

#pragma once

#include "engine/scene/component.h"
#include "tutorial/battle_hold.h"

namespace Orvale {

// A lesson that lies in the HUD and waits there for its battle. It is over when its object is switched off,
// which the battle's end does too; whatever it held is free then.
class BattleLesson : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // This control is waited for, so its key counts although time stands still.
    static bool AnyPointsAt(const engine::SceneObject& control);

protected:
    // Is this battle the one after so many wins?
    static bool IsDueAfter(int missionsWon);
    virtual void RunTutorial() = 0;  // when the battle has begun

    struct Tip {
        int finger, mouse;  // ids of the text for a finger, and for a mouse that aims
    };
    // Lays the spotlight that lies below the hint on a control.
    void PointAt(engine::SceneObject& control, engine::SceneObject& hint, Tip tip);
    void OnCreate() override;
    void OnFrame() override;
    void OnDisable() override;

    BattleHold hold;
    engine::Ref<engine::SceneObject> pointedAt;

private:
    engine::Routine<> WaitBattleStart();
};

}  // namespace Orvale

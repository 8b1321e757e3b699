#pragma once

#include "engine/scene/component.h"

namespace Orvale {

class ZombieBase;

// The entrance of a boss. Once in a battle, the player's view flies to the boss and shows him from below,
// with his name. A touch of the screen ends the film. This is a component of the player's camera.
class EntranceFilm final : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static engine::Ref<EntranceFilm> Current();  // absent without a battle
    static bool IsRunning();

    // An entering boss calls this in each frame. The film starts as soon as the player can see the battle.
    void Offer(ZombieBase& boss);
    void End();  // flies the view back to the player

private:
    void OnFrame() override;
    static bool IsPictureLit();   // whether the player can see the battle
    static bool WouldCostTime();  // whether the film would take time from a raid

    engine::Ref<ZombieBase> boss;  // absent while no film runs
    float secondsLeft = 0;         // until the view flies back
    // The point at which the film looks: the boss's head, or a point that follows a quick head with a delay.
    engine::Vec3 head;
    engine::Vec3 toEye;    // from the head to the place from which the film looks
    bool isShown = false;  // stays true after the film, because a battle shows only one
};

}  // namespace Orvale

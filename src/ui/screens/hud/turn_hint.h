#pragma once

#include "engine/scene/component.h"

namespace Orvale {

class ZombieBase;

// When an enemy attacks the player from behind, the button that turns the player round glows for some
// seconds.
class TurnHint : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void NoteBite(ZombieBase& attacker);  // called for each attack, from whatever side it comes

private:
    void OnFrame() override;

    engine::Ref<engine::SceneObject> switchGlow;  // the glow of the button
    engine::Ref<ZombieBase> unseen;               // who has last attacked from behind
    float lastBite = 0;                           // the game time of this attack
};

}  // namespace Orvale

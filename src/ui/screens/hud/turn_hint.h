#pragma once

#include "engine/scene/component.h"

namespace Orvale {

class ZombieBase;

// The button that turns the player round glows as long as somebody bites him from behind.
class TurnHint : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void NoteBite(ZombieBase& attacker);

private:
    void OnFrame() override;

    engine::Ref<engine::SceneObject> switchGlow;
    engine::Ref<ZombieBase> unseen;
    float lastBite = 0;
};

}  // namespace Orvale

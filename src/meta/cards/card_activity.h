#pragma once

#include "engine/scene/component.h"

namespace Orvale {

class ZombieBase;

// What a card does in a battle, for as long as it lasts. No card acts yet.
class CardActivity : public engine::Component {
    DESCRIBED(engine::Component)
public:
    virtual void Despawn() { Object().SetActive(false); }
    virtual void Behit(double /*shield*/, ZombieBase* /*attacker*/) {}  // told to the player's shield

    float Output0 = 0, Output1 = 0;  // the card's values at its level
};

// The same of what awakening has added to a card.
class CardAwakenActivity : public engine::Component {
    DESCRIBED(engine::Component)
public:
    double Output0 = 0, Output1 = 0;
};

}  // namespace Orvale

#pragma once

#include "engine/ui/widgets.h"

namespace engine {
class ModelView;
}

namespace Orvale {

class ZombieBase;
struct BattleConfig;

// The left side of the result screen after a loss: the enemy who has killed the player, advice on how to beat
// him, and the button that leads on. The offers of the screen become smaller and move to its lower edge.
class Defeat : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Called when the player dies. `attacker` is nullptr if no enemy has killed him.
    static void NoteKiller(const ZombieBase* attacker);
    void Show(const BattleConfig* battle);  // nullptr for a battle that the tables don't know
    void SayLoading();                      // the player has pressed the button, and the map is loading

private:
    void ShowKiller(const BattleConfig* battle);  // the picture, if an enemy has killed the player
    void MoveOffers();

    engine::Ref<engine::ModelView> killer;
    engine::Ref<engine::Label> txtAdvice;
    engine::Ref<engine::Button> btnGoOn;
    engine::Ref<engine::SceneObject> behindKiller;  // sets the killer off from the enemies in the background
    engine::Ref<engine::SceneObject> wonContinue;   // the button that leads on after a win
    engine::Ref<engine::Box> adOffer, vipOffer, piggyOffer;
};

}  // namespace Orvale

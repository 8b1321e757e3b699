#pragma once

#include "engine/ui/widgets.h"

namespace engine {
class ModelView;
}

namespace Orvale {

class ZombieBase;
struct BattleConfig;

// The left side of a lost battle's result: who has beaten the player, what helps against him, and the way on.
// What is offered stands below it, and smaller.
class Defeat : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static void NoteKiller(const ZombieBase* attacker);  // of the player; none: nobody in particular
    void Show(const BattleConfig* battle);
    void SayLoading();

private:
    void ShowKiller(const BattleConfig* battle);
    void MoveOffers();

    engine::Ref<engine::ModelView> killer;
    engine::Ref<engine::Label> txtAdvice;
    engine::Ref<engine::Button> btnGoOn;
    engine::Ref<engine::SceneObject> behindKiller;  // or he drowns in the crowd
    engine::Ref<engine::SceneObject> wonContinue;   // the way on after a win
    engine::Ref<engine::Box> adOffer, vipOffer, piggyOffer;
};

}  // namespace Orvale

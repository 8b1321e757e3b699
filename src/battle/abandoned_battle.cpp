#include "battle/abandoned_battle.h"

#include "battle/gameplay.h"
#include "game/time_scale_manager.h"

namespace Orvale {

namespace {

// Stops the game's time for as long as the object of Gameplay exists, to which this component is added.
class Stillness : public engine::Component {
    DESCRIBED(engine::Component)
    void OnCreate() override { stillness.Set(0); }
    void OnDestroy() override { stillness.End(); }

    SlowMotion stillness;
};
DESCRIBE(Stillness)

}  // namespace

void AbandonedBattle::StandStill() {
    if (Gameplay::IsInstanceValid()) Gameplay::instance()->Object().GetOrAdd<Stillness>();
}

}  // namespace Orvale

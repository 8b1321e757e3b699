#include "battle/abandoned_battle.h"

#include "battle/gameplay.h"
#include "game/time_scale_manager.h"

namespace Orvale {

namespace {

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

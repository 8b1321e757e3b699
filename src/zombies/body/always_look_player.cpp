#include "game/game_hub.h"
#include "player/player_controller.h"

namespace Orvale {

// For the toad's tongue: turns its object towards the player and stretches the object along z until it
// reaches him. This multiplies the scale that the object has at that moment. So every clip of the figure must
// set the scale anew in each frame, or the tongue would grow on and on.
class AlwaysLookPlayer final : public engine::Component {
    DESCRIBED(engine::Component)
    void OnLateFrame() override {
        constexpr float constdistance = 4.75f;  // metres that the object is long at scale 1
        constexpr float kAbovePlayer = 0.1f;    // metres
        const auto& player = GameHub::instance()->player;
        if (!player) return;
        const engine::Vec3 targetpos = player->Position() + engine::Vec3::Up() * kAbovePlayer;
        Object().LookAt(targetpos);
        const float stretch = Distance(Position(), targetpos) / constdistance;
        Object().SetLocalScale(Object().LocalScale() * engine::Vec3{1, 1, stretch});
    }
};
DESCRIBE(AlwaysLookPlayer)

}  // namespace Orvale

#include "game/game_hub.h"
#include "player/player_controller.h"

namespace Orvale {

// Points its object at the player and stretches it along z to reach him. It multiplies the present scale in
// every frame, so each clip of its figure must key that scale.
class AlwaysLookPlayer final : public engine::Component {
    DESCRIBED(engine::Component)
    void OnLateFrame() override {
        constexpr float constdistance = 4.75f;  // its length at scale 1
        const auto& player = GameHub::instance()->player;
        if (!player) return;
        const engine::Vec3 targetpos = player->Position() + engine::Vec3::Up() * 0.1f;
        Object().LookAt(targetpos);
        Object().SetLocalScale(Object().LocalScale() *
                               engine::Vec3{1, 1, Distance(Position(), targetpos) / constdistance});
    }
};
DESCRIBE(AlwaysLookPlayer)

}  // namespace Orvale

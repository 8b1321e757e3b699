#include "player/player_controller.h"
#include "skills/frame/burst.h"
#include "zombies/classic/zombie_walking_base.h"

namespace Orvale {

using namespace engine;

// Five lines of mines that burst away from the player, row by row.
class NavalMine : public SkillItem {
    DESCRIBED(SkillItem)
    static constexpr float ExplosionStep = 1.5f, ExplosionRadius = 0.5f, kSky = 100;  // metres
    static constexpr int ExplosionCount = 6;

    Routine<> Live() override {
        const Vec3 forward = (launch->place - launch->player->Position()).Flat().Normalized();
        const Vec3 start = launch->place - forward * (ExplosionStep * ExplosionCount / 2);
        for (int row = 1; row <= ExplosionCount; ++row) {
            co_await Seconds(0.2f);
            for (const float angle : {-30.0f, -15.0f, 0.0f, 15.0f, 30.0f}) {
                const Vec3 way = Rotation::Euler(0, angle, 0) * forward;
                const Vec3 point = start + way * (ExplosionStep * static_cast<float>(row));
                Effect::Play(blast, point);
                for (const auto& enemy : Targets::InColumn(point, ExplosionRadius, kSky)) {
                    launch->Hold(*enemy, {.kind = Hold::Stun, .seconds = 2});
                    Hit(*enemy, 1, {.from = point - way, .part = ZombiePart::BodyBelow});
                }
            }
        }
        co_await Seconds(0.2f);
    }
    TemplateRef blast;
};
DESCRIBE(NavalMine, blast)

}  // namespace Orvale

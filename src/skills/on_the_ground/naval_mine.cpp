#include "player/player_controller.h"
#include "skills/frame/burst.h"
#include "zombies/classic/zombie_walking_base.h"

namespace Orvale {

using namespace engine;

// Five lines of mines lie on the ground like a fan, which opens away from the player. They burst row by row,
// the nearest row first.
class NavalMine : public SkillItem {
    DESCRIBED(SkillItem)
    static constexpr float ExplosionStep = 1.5f;    // metres from one row to the next
    static constexpr float ExplosionRadius = 0.5f;  // metres
    static constexpr float kSky = 100;              // metres: a mine reaches all enemies above it
    static constexpr int ExplosionCount = 6;        // rows
    static constexpr float kBetweenRows = 0.2f;     // seconds
    static constexpr float kStuns = 2;              // seconds

    Routine<> Live() override {
        const Vec3 forward = (launch->place - launch->player->Position()).Flat().Normalized();
        // The lines start on the player's side of the enemy, so that he is in the middle of the fan.
        const Vec3 start = launch->place - forward * (ExplosionStep * ExplosionCount / 2);
        for (int row = 1; row <= ExplosionCount; ++row) {
            co_await Seconds(kBetweenRows);
            for (const float angle : {-30.0f, -15.0f, 0.0f, 15.0f, 30.0f}) {  // the directions of the lines
                const Vec3 way = Rotation::Euler(0, angle, 0) * forward;
                const Vec3 point = start + way * (ExplosionStep * static_cast<float>(row));
                Effect::Play(blast, point);
                for (const auto& enemy : Targets::InColumn(point, ExplosionRadius, kSky)) {
                    launch->Hold(*enemy, {.kind = Hold::Stun, .seconds = kStuns});
                    // Throws dead bodies along the line, away from the player.
                    Hit(*enemy, 1, {.from = point - way, .part = ZombiePart::BodyBelow});
                }
            }
        }
        co_await Seconds(kBetweenRows);
    }
    TemplateRef blast;
};
DESCRIBE(NavalMine, blast)

}  // namespace Orvale

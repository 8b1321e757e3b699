// A bomber flies over: its shadow crosses the street, and two rows of bombs walk over a marked floor.

#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/render/effect.h"
#include "player/player_controller.h"
#include "skills/frame/skill_item.h"

namespace Orvale {

using namespace engine;

class BombFloor : public SkillItem {
    DESCRIBED(SkillItem)
    static constexpr float EXPLODE_TIME = 1.2f, delayPerRow = 0.4f, RANDOM_EXPLODE_ROW = 0.1f;  // seconds
    static constexpr float kAside = 1;                                                          // metres
    static constexpr std::array<float, 4> kRows{5.625f, 3.375f, 1.125f, -5.625f};  // metres ahead

    Routine<> Live() override {
        Floor->SetActive(true);
        co_await Seconds(EXPLODE_TIME);
        for (std::size_t row = 0; row < kRows.size(); ++row) {
            co_await Seconds(delayPerRow);
            if (row > 0) Floor->SetActive(false);
            for (const float side : {-kAside, kAside})
                StartRoutine(Drop(Object().ToWorld({side, 0, kRows.at(row)})));
        }
        co_await Seconds(delayPerRow);
    }

    Routine<> Drop(Vec3 place) const {
        co_await Seconds(Random::Range(0.0f, RANDOM_EXPLODE_ROW));
        launch->player->CameraGrenadesExplose();
        Effect::Play(fxBombExp, place);
        launch->player->UseFireSpAbForBombExplosion(place, launch->damage);
    }

    Ref<SceneObject> Floor;
    TemplateRef fxBombExp;
};
DESCRIBE(BombFloor, Floor, fxBombExp)

// Glides along the street, from behind the player over the floor and away.
class BombShadow : public SkillItem {
    DESCRIBED(SkillItem)
    static constexpr float MAX_TIME_APPEAR = 5;  // seconds
    Routine<> Live() override {
        constexpr float kOverStreet = 0.06f;  // metres
        const Vec3 way = (launch->place - Position()).Flat().Normalized();
        SetTurn(Rotation::Look(way));
        SetPosition(Position().Flat() + Vec3::Up() * (launch->place.y + kOverStreet));
        for (float age = 0; age < MAX_TIME_APPEAR; age += Time::Delta()) {
            SetPosition(Position() + way * (moveSpeed * Time::Delta()));
            co_await NextFrame();
        }
    }
    float moveSpeed = 15;
};
DESCRIBE(BombShadow, moveSpeed)

}  // namespace Orvale
